#include "client/battle/skills/Skill_LineTeam.h"

#include "client/battle/Units.h"
#include "engine/base/Number.h"

namespace game {

void Skill_LineTeam::ApplyDamage(PlayerController& inTarget) {
    const int amount = roundToInt(GetAmount(&inTarget));
    if (amount > 0) Heal(*target, amount, AmountBase == AmountBaseType::AttackPoint);
    PostApplyAddStatus(inTarget);
}

REGISTER(Skill_LineTeam, Skill_LineEnemy) {}

} // namespace game
