#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The button with which developers let the camera follow the tested unit. It stands beside a battle that is tested.
class BattleTestPanel : public Component {
public:
    void onFrame() override;
};

} // namespace game
