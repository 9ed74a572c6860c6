#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Fades a panel of the battle out for the close-up of the last blow.
class CloseUpFade : public Component {
public:
    void onFrame() override;
};

} // namespace game
