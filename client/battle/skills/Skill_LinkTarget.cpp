#include "client/battle/skills/Skill_LinkTarget.h"

#include "client/battle/Units.h"
#include "client/battle/skills/LinkModifiers.h"

namespace game {

void Skill_LinkTarget::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    ClearEffects();
    auto units = FindTargets();
    units.insert(units.begin(), owner.get());
    Link(units, make<Mod_LinkTarget>(*this, *owner), true);
}

REGISTER(Skill_LinkTarget, Skill_LinkTeam) {}

} // namespace game
