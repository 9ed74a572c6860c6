#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A button for developers, with which the camera follows the tested unit. It is on the object of the Battle.
class BattleTestPanel : public Component {
public:
    void onFrame() override;
};

} // namespace game
