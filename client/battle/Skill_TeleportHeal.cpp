#include "client/battle/Skill_TeleportHeal.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

Routine Skill_TeleportHeal::SkillMove() {
    SkillPlay();
    co_await nextFrame();
}

Routine Skill_TeleportHeal::SkillAction() {
    inSkillAction = true;
    co_await PlayReady(AnimName_Ready);
    JumpBehindTarget();
    co_await BeginAction();
    co_await WaitForIdle();
    co_await EndAction();
}

REGISTER(Skill_TeleportHeal, Skill_Heal) { FIELDS(AnimName_Ready); }

} // namespace game
