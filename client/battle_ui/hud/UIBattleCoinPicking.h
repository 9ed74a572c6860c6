#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lets the player collect dropped coins: each finger collects the coins near it.
class UIBattleCoinPicking : public Component {
public:
    void onPhysicsStep() override;
};

} // namespace game
