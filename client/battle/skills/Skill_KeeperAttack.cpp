#include "client/battle/skills/Skill_KeeperAttack.h"

#include "client/battle/PlayerController.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/motion/Animator.h"

namespace game {

void Skill_KeeperAttack::Aim() {
    UseAbsoluteDegree = true;
    if (!target) return;
    const Vector3 to = (target->transform().position() - transform().position()).normalized();
    const float side = 0.5f - 0.5f * dot(transform().right(), to); // from 0 (right) to 1 (left)
    const bool hasAngles = AttackAngleList.size() == AttackParamList.size();
    int angle = 0;
    size_t passed = 0;
    for (; passed < AttackParamList.size(); passed++) {
        if (hasAngles) angle = AttackAngleList[passed];
        if (side < AttackParamList[passed]) break;
    }
    AbsoluteDegree = roundToInt(static_cast<float>(angle) + transform().rotation().yaw());
    if (animator && !AttackParamList.empty())
        animator->set("SkillAttackParam", static_cast<float>(passed) / static_cast<float>(AttackParamList.size()));
}

Routine Skill_KeeperAttack::SkillAction() {
    Aim();
    return Skill_Attack::SkillAction();
}

REGISTER(Skill_KeeperAttack, Skill_Attack) { FIELDS(AttackParamList, AttackAngleList); }

} // namespace game
