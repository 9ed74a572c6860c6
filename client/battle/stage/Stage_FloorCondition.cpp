/*
 * Hands the zone's floor condition and its effect template to the current battle, if there is one,
 * at the start.
 */
#include "client/battle/stage/Stage_FloorCondition.h"

#include "client/battle/Battle.h"
#include "engine/core/Object.h"

namespace game {

void Stage_FloorCondition::onStarted() {
    if (Battle* battle = Battle::Current()) battle->SetBattleFloorCondition(eFloorCondition, floorFX);
}

REGISTER(Stage_FloorCondition, Component) { FIELDS(eFloorCondition, floorFX); }

} // namespace game
