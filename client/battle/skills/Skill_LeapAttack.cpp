#include "client/battle/skills/Skill_LeapAttack.h"

#include <limits>

#include "client/battle/Units.h"
#include "client/battle/units/MoveManager.h"
#include "engine/motion/Animator.h"

namespace game {

void Skill_LeapAttack::OnSkillCancel() {
    if (owner) owner->moveDelta_multiply = 1;
    Skill_Attack::OnSkillCancel();
}

Routine Skill_LeapAttack::SkillAction() {
    constexpr float noLimit = std::numeric_limits<float>::max();
    inSkillAction = true;
    const Vector3 start = owner->LandPosition();
    targetPosition = target ? target->LandPosition() : start + owner->transform().forward() * LeapDistance;
    const Vector3 landing =
        owner->moveManager ? owner->moveManager->LimitPosition(targetPosition, start) : targetPosition;
    if (LeapWarningEffect) {
        const Quaternion turn = LeapWarningEffect->transform().localRotation();
        clone(*LeapWarningEffect, target ? targetPosition : landing, turn).send("SetSize", Radius + usualBody);
    }
    owner->moveDelta_multiply = LeapDistance > 0 ? distance(start, landing) / LeapDistance : 1;
    if (!AnimName.empty() && animator) {
        animator->play(AnimName);
        co_await owner->WaitForAnimState(AnimName, noLimit);
        co_await owner->WaitForAnimState("Idle", noLimit);
    } else OnSkillAttack(-1);
    owner->moveDelta_multiply = 1;
    inSkillAction = false;
    co_await owner->EndAndStart(owner->DoNextAI());
}

REGISTER(Skill_LeapAttack, Skill_Attack) { FIELDS(LeapDistance, LeapWarningEffect); }

} // namespace game
