#include "client/battle/skills/Skill_TeleportAttack.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

// The attack animation begins before the caster jumps behind the target. He jumps even if the cast is cancelled
// meanwhile.
Routine Skill_TeleportAttack::SkillAction() {
    inSkillAction = true;
    co_await PlayReady(AnimName_Ready);
    if (target && target != owner) {
        lateRotation = target->LandPosition();
        latePosition = lateRotation - target->transform().forward() * Range;
        callLater("LateTeleport", 0.2f);
    }
    co_await BeginAction();
    co_await WaitForIdle();
    co_await EndAction();
}

void Skill_TeleportAttack::LateTeleport() {
    owner->LimitTeleportPos(latePosition);
    owner->SetRotation(lateRotation);
}

REGISTER(Skill_TeleportAttack, Skill_Attack) {
    FIELDS(AnimName_Ready);
    OPERATIONS(LateTeleport);
}

} // namespace game
