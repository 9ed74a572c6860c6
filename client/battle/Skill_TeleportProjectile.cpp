#include "client/battle/Skill_TeleportProjectile.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

Routine Skill_TeleportProjectile::SkillMove() {
    SkillPlay();
    co_await nextFrame();
}

Routine Skill_TeleportProjectile::SkillAction() {
    inSkillAction = true;
    co_await PlayReady(AnimName_Ready);
    JumpBehindTarget();
    co_await BeginAction();
    co_await WaitForIdle();
    co_await EndAction();
}

REGISTER(Skill_TeleportProjectile, Skill_Projectile) { FIELDS(AnimName_Ready); }

} // namespace game
