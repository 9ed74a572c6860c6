#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// Tells the battle what the ground of a zone is covered with, such as water.
class Stage_FloorCondition : public Component {
public:
    BATTLE_FLOOR_CONDITION eFloorCondition = BATTLE_FLOOR_CONDITION::NONE;
    Ref<Object> floorFX; // template of the effect at the feet of each unit
    void onStarted() override;
};

} // namespace game
