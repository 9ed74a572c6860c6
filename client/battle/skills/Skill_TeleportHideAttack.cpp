#include "client/battle/skills/Skill_TeleportHideAttack.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

Routine Skill_TeleportHideAttack::SkillAction() {
    inSkillAction = true;
    co_await PlayReady(AnimName_Ready);
    if (inSkillAction) owner->OnInvisible(100);
    JumpBehindTarget();
    co_await BeginAction();
    co_await WaitForIdle();
    owner->UnInvisible();
    co_await EndAction();
}

void Skill_TeleportHideAttack::OnSkillAttack(int impact) {
    Skill_TeleportAttack::OnSkillAttack(impact);
    owner->UnInvisible();
}
void Skill_TeleportHideAttack::OnSkillCancel() {
    Skill_TeleportAttack::OnSkillCancel();
    owner->UnInvisible();
}

REGISTER(Skill_TeleportHideAttack, Skill_TeleportAttack) {}

} // namespace game
