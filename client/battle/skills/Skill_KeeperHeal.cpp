#include "client/battle/skills/Skill_KeeperHeal.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

void Skill_KeeperHeal::OnSkillAttack(int impact) {
    Skill_Heal::OnSkillAttack(impact);
    if (inSkillAction) startSkillAttack = true;
}

Routine Skill_KeeperHeal::SkillAction() {
    inSkillAction = true;
    startSkillAttack = false;
    co_await BeginAction();
    if (AnimName.empty()) co_await EndAction(); // starts the next state, which ends this routine
    while (!startSkillAttack && inSkillAction) co_await nextFrame(); // the cast can be cancelled before it heals
    if (startSkillAttack) co_await owner->WaitForAISeconds(Status1_Duration);
    FadeTo(AnimName_End);
    co_await WaitForIdle();
    co_await EndAction();
}

REGISTER(Skill_KeeperHeal, Skill_Heal) { FIELDS(AnimName_End); }

} // namespace game
