#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Fades a panel of the battle out for the close-up of the last blow.
class CloseUpFade : public Component {
public:
    bool ComesBack = true; // false: there is nothing more to do, though the last ones still run away

    void onFrame() override;
};

} // namespace game
