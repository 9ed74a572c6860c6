#include "client/battle/skills/Skill_GlobalTeam.h"

#include "client/battle/PlayerController.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"

namespace game {

void Skill_GlobalTeam::ApplyDamage(PlayerController& unit, Object*) {
    AddSkillEffects(unit);
    AddStatusEffects(unit);
    if (unit.object().tag() != owner->MemberTag()) return;
    if (const int amount = roundToInt(GetAmount(&unit)); amount > 0) Heal(unit, amount, true);
    PostApplyAddStatus(unit);
}

REGISTER(Skill_GlobalTeam, Skill_GlobalEnemy) {}

} // namespace game
