#include "client/battle/blows/AI_Tower.h"

#include "engine/core/Object.h"

namespace game {

Task<> AI_Tower::PlaySkill(int slotNo, float coolTime, AggroType aggroType) {
    if (Indicator) Indicator->show();
    co_await AI_Base::PlaySkill(slotNo, coolTime, aggroType);
    if (Indicator) Indicator->hide();
    co_await nextFrame();
}

REGISTER(AI_Tower, AI_Base) { FIELDS(Indicator); }

} // namespace game
