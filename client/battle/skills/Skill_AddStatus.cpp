/*
 * Gives the skill's effects to the caster first and then to each target within the radius, on each
 * attack event of a running cast, with a hit effect but without sending OnHit.
 */
#include "client/battle/skills/Skill_AddStatus.h"

#include "client/battle/PlayerController.h"
#include "client/battle/blows/BlowStopping.h"

namespace game {

void Skill_AddStatus::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    AddSkillEffects(*owner);
    AddStatusEffects(*owner);
    for (auto& unit : Held(FindTargets())) {
        if (!unit || !IsInRadius(*unit)) continue;
        ShowHitEffect(*unit, impact);
        reachWithoutHit(*this, *unit);
        AddSkillEffects(*unit);
        AddStatusEffects(*unit);
        PostApplyAddStatus(*unit);
    }
}

REGISTER(Skill_AddStatus, Skill) {}

} // namespace game
