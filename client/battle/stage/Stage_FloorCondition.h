#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// Says what the ground of a zone does to those who stand on it.
class Stage_FloorCondition : public Component {
public:
    BATTLE_FLOOR_CONDITION eFloorCondition = BATTLE_FLOOR_CONDITION::NONE;
    Ref<Object> floorFX; // at the feet of each unit
    void onStarted() override;
};

} // namespace game
