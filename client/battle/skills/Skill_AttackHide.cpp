/*
 * Runs a cast as a routine that waits for the attack event, hides the caster and strikes a chain
 * of enemies. OnSkillAttack() deals no damage itself: it sets bReadyMotion, which releases
 * SkillAction(). The victims get their statuses later, when OnVictimDamage() reports a hit of this
 * skill. Hiding must be undone on both ways out, at the end of the routine and in OnSkillCancel().
 */
#include "client/battle/skills/Skill_AttackHide.h"

#include "client/battle/Units.h"
#include "client/battle/signs/UnitEffects.h"
#include "engine/base/Number.h"
#include "engine/motion/Animator.h"

namespace game {

void Skill_AttackHide::SetMeshVisible(bool bVisible) {
    if (auto* effects = object().component<UnitEffects>()) effects->ShowMesh(bVisible);
}

void Skill_AttackHide::OnBuff(int) {
    AddSkillEffects(*owner);
    AddStatusEffects(*owner);
}

void Skill_AttackHide::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    bReadyMotion = true;
    if (Object* effect = HitEffect(impact)) impactEffect = effect;
}

// ---- The strikes ----

// Returns the nearest enemy except `last`, or null. An enemy straight ahead counts as half as far away.
PlayerController* Skill_AttackHide::Next(const PlayerController* last) {
    PlayerController* next = nullptr;
    float lowest = 0;
    for (auto* unit : FindTargets()) {
        if (unit == last || unit->IsDead() || !IsInRadius(*unit)) continue;
        const Vector3 to = unit->LandPosition() - owner->LandPosition();
        // An enemy 10 ahead scores 10 * 0.5 = 5 and beats one 6 behind, whose factor 1.5 is cut to
        // 1.
        const float score = to.length() * clamp01(1 - 0.5f * dot(to.normalized(), transform().forward()));
        if (next && score >= lowest) continue;
        next = unit;
        lowest = score;
    }
    return next;
}

void Skill_AttackHide::Strike(PlayerController& unit) {
    owner->SetRotation(unit.LandPosition());
    if (AttackEffect) clone(*AttackEffect, unit.transform().position(), transform().rotation());
    HitInfo hit = MakeHitInfo(unit);
    hit.Power *= DamagePower;
    hit.ImpactEffect = impactEffect;
    unit.object().send("OnHit", hit);
    // The goal lies two body radii past the victim, for example 1 for a radius of 0.5, so the
    // caster passes through it.
    owner->LimitMove(unit.LandPosition() + transform().forward() * (2 * unit.move_radius()));
}

Routine Skill_AttackHide::SkillAction() {
    inSkillAction = true;
    bReadyMotion = false;
    co_await BeginAction();
    while (!bReadyMotion) co_await nextFrame();
    co_await owner->WaitForAISeconds(AttackWakeTime);
    if (inSkillAction) {
        SetMeshVisible(false);
        owner->OnInvisible(1000);
    }

    Ref<PlayerController> last;
    // Silence ends the cast and its strikes, but not this routine, which shows the caster again.
    for (int i = 0; i < AttackCount && inSkillAction; i++) {
        // Without another enemy, the last victim is struck again. Before the first strike there is
        // none, so the target of the cast stays.
        if (PlayerController* next = Next(last.get())) target = next;
        else if (last) target = last;
        if (target) {
            last = target;
            Strike(*target);
        }
        co_await owner->WaitForAISeconds(AttackInterval);
        // The target may vanish during the wait, which ends the chain.
        if (!target) break;
    }

    owner->UnInvisible();
    SetMeshVisible(true);
    if (!AnimName_End.empty() && animator) {
        animator->play(AnimName_End);
        co_await owner->WaitForAnimState("Idle");
    }
    owner->ResetAggroTarget();
    co_await EndAction();
}

void Skill_AttackHide::OnVictimDamage(HitInfo hit) {
    // Damage from other sources gives no statuses, but still goes to the base class.
    if (hit.ExtraParam == static_cast<int>(id()) && hit.Victim) {
        AddSkillEffects(*hit.Victim);
        AddStatusEffects(*hit.Victim);
    }
    Skill::OnVictimDamage(hit);
}

void Skill_AttackHide::OnSkillCancel() {
    Skill::OnSkillCancel();
    SetMeshVisible(true);
    owner->UnInvisible();
    // Releases SkillAction() if it still waits for the attack event; otherwise it would go on
    // waiting.
    bReadyMotion = true;
}

REGISTER(Skill_AttackHide, Skill) {
    FIELDS(DamagePower, AnimName_End, AttackCount, AttackWakeTime, AttackInterval, AttackEffect);
    OPERATIONS(OnBuff);
}

} // namespace game
