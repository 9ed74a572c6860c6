#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows a dot for each wave of enemies in the present zone. The dots of waves that have come are lit, so that the
// player knows whether more will follow. The dots are the children "Wave1", "Wave2" and so on.
class WavePips : public Component {
public:
    float Step = 12; // screen units from one dot to the next

    void onFrame() override;
};

} // namespace game
