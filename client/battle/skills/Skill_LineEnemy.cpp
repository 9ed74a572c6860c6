#include "client/battle/skills/Skill_LineEnemy.h"

#include <limits>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/LineEffect.h"
#include "engine/motion/Animator.h"

namespace game {

void Skill_LineEnemy::ApplyShootBone(Object& model) { MoveTo(model, LineEffectBone); }

float Skill_LineEnemy::GetAmount(const PlayerController* unit) { return AmountMultiplier * Skill::GetAmount(unit); }

void Skill_LineEnemy::AddStatuses(PlayerController& unit) {
    AddStatusEffects(unit);
    AddSkillEffects(unit);
}

void Skill_LineEnemy::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    skillStarted = true;
    ReachUnits();
    if (Object* effect = HitEffect(impact)) impactEffect = effect;
}

void Skill_LineEnemy::OnSkillCancel() {
    skillStarted |= inSkillAction;
    skillCancel = true;
    Skill::OnSkillCancel();
    AmountMultiplier = 0;
    EndLine();
}

void Skill_LineEnemy::EndLine() {
    if (lineEffect) lineEffect->send("SetDuration", 0.0f);
    lineEffect = nullptr;
}

// ---- The beam ----

Routine Skill_LineEnemy::SkillAction() {
    constexpr float noLimit = std::numeric_limits<float>::max();
    const bool hasMotion = !AnimName.empty() && animator;
    inSkillAction = true;
    skillStarted = skillCancel = false;
    AmountMultiplier = 1;
    if (hasMotion) {
        animator->play(AnimName);
        co_await owner->WaitForAnimState(AnimName, noLimit);
    } else OnSkillAttack(-1);
    while (!skillStarted) co_await nextFrame();
    co_await owner->WaitForAISeconds(LineWakeTime);

    const float endTime = battleTime() + LineDuration;
    while (battleTime() <= endTime && !skillCancel && !Battle::IsDecided() && Strike()) {
        if (LineInterval > 0) co_await owner->WaitForAISeconds(LineInterval);
        else co_await physicsStep();
        if (!skillCancel) AmountMultiplier += LineIncAmountRate;
    }
    EndLine();
    if (!AnimName_End.empty() && animator) {
        animator->play(AnimName_End);
        co_await owner->WaitForAnimState(AnimName_End, noLimit);
    }
    if (hasMotion) co_await owner->WaitForAnimState("Idle", noLimit);
    inSkillAction = false;
    OnLineEnd();
    co_await owner->EndAndStart(owner->DoNextAI());
}

bool Skill_LineEnemy::Strike() {
    if (target) {
        if (!lineEffect && LineEffect) {
            lineEffect = clone(*LineEffect, transform().position());
            Aim();
        }
        ApplyDamage(*target);
    }
    if (target && !target->IsDead()) return true;
    if (LineTargetChangedWhenKill && FindNext()) {
        Aim();
        owner->SetRotation(target->LandPosition());
    }
    if (target) AddStatuses(*target);
    return target != nullptr;
}

bool Skill_LineEnemy::FindNext() {
    target = nullptr;
    auto units = FindTargets();
    std::erase_if(units, [&](auto* unit) { return !IsInRadius(*unit); });
    target = UtilFunctions::GetRandValue(units);
    return target != nullptr;
}

void Skill_LineEnemy::Aim() {
    auto* line = lineEffect ? lineEffect->component<game::LineEffect>() : nullptr;
    if (!line) return;
    const Ref<Object>& bone = LineEffectBone ? LineEffectBone : owner->projectileBone;
    line->SetParent(bone ? bone.get() : &object());
    line->SetTarget(&centreObjectOf(*target));
}

void Skill_LineEnemy::ApplyDamage(PlayerController&) {
    HitInfo hit = MakeHitInfo(*target);
    hit.Power = 0;
    hit.bNoFreeze = true;
    hit.ImpactEffect = impactEffect;
    target->object().send("OnHit", hit);
}

REGISTER(Skill_LineEnemy, Skill) {
    FIELDS(AnimName_End, LineWakeTime, LineInterval, LineDuration, LineEffectBone, LineEffect, LineIncAmountRate,
           LineTargetChangedWhenKill, AmountMultiplier);
}

} // namespace game
