#include "client/battle/blows/AI_Grun.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"

namespace game {

Task<> AI_Grun::ReadySkill(int slotNo) {
    if (slotNo != Slot_Faraway || !Owner) co_return;
    const Battle* battle = Battle::Current();
    if (!battle) co_return co_await nextFrame();
    const Vector3 goal = -Owner->LandPosition().normalized() * battle->GroundSize;
    Owner->SelectTargetPos(goal);
    const float latest = battleTime() + Slot_FarawayTimeout;
    while (Owner && !Owner->IsDead() && battleTime() < latest &&
           distance(goal, Owner->LandPosition()) > Owner->move_radius())
        co_await nextFrame();
}

REGISTER(AI_Grun, AI_Base) { FIELDS(Slot_Faraway, Slot_FarawayTimeout); }

} // namespace game
