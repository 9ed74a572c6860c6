#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A button for developers that makes the camera follow a unit (Battle::testedUnit). The component is added to the
// object of the Battle.
class BattleTestPanel : public Component {
public:
    void onFrame() override;
};

} // namespace game
