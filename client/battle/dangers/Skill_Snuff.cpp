#include "client/battle/dangers/Skill_Snuff.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "engine/motion/Animator.h"

namespace game {

static void putOutAll() {
    for (WatchedLantern& lantern : componentsOf<WatchedLantern>()) lantern.PutOut();
}

bool Skill_Snuff::AutoSelect() { return !isDark() && Skill_Brew::AutoSelect(); }

// In the dark, a boss is stronger (DarkGrowth). So his skill has only shown everything when it is light again.
bool Skill_Snuff::HasShownAll() const { return Skill_Brew::HasShownAll() && !(owner->Boss && isDark()); }

// Walks to the lantern. If others block the way for too long, the monster blows it out from where it is.
Routine Skill_Snuff::SkillMove() {
    constexpr float patience = 4; // seconds
    const WatchedLantern* lantern = nullptr;
    for (const WatchedLantern& one : componentsOf<WatchedLantern>()) lantern = &one;
    if (lantern) {
        const Vector3 foot = lantern->Foot();
        const float latest = battleTime() + patience;
        const auto isThere = [&] { return distance(owner->LandPosition(), foot) <= 2 * owner->move_radius(); };
        owner->moveTarget = nullptr;
        owner->moveTargetPos = foot;
        owner->bMoveState = true;
        owner->SetRotation(foot);
        if (animator) {
            animator->set(names::Move, true);
            animator->play("Run");
        }
        while (!isThere() && battleTime() < latest && !owner->IsKeptFromSkills()) co_await physicsStep();
        if (animator) animator->set(names::Move, false);
        owner->bMoveState = false;
    }
    co_await Skill_Brew::SkillMove();
}

void Skill_Snuff::OnSkillAttack(int impact) {
    Skill_Brew::OnSkillAttack(impact);
    if (inSkillAction) putOutAll();
}

// A boss puts out all lanterns when he has come, and once more when he has lost half of his health and they burn again.
void Skill_Snuff::onPhysicsStep() {
    const Battle* battle = Battle::Current();
    if (timesPutOut == 2 || !owner || !owner->Boss || owner->IsDead() || !owner->InGround() || !battle ||
        !battle->IsPlaying())
        return;
    if (timesPutOut == 1 && (owner->HPRate() > 0.5f || isDark() || owner->IsKeptFromSkills())) return;
    timesPutOut++;
    castAt = battleTime();
    hasStruck = true;
    putOutAll();
}

REGISTER(Skill_Snuff, Skill_Brew) {}

} // namespace game
