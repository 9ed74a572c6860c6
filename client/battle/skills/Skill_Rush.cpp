#include "client/battle/skills/Skill_Rush.h"

#include <cmath>
#include <limits>

#include "client/battle/Units.h"
#include "engine/motion/Animator.h"

namespace game {

static constexpr float noLimit = std::numeric_limits<float>::max();

void Skill_Rush::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    AddSkillEffects(*owner);
    AddStatusEffects(*owner);
    rushStarted = true;
    rushImpact = HitEffect(impact);
}

void Skill_Rush::OnSkillCancel() {
    Skill::OnSkillCancel();
    if (owner) owner->ManualDeltaPositionMode = false;
}

// Lets only the caster's side get the effect Aggro, since it makes enemies turn to the unit that gets it.
bool Skill_Rush::FilterAllowApply(PlayerController& unit, EffectType type, bool& result) {
    if (type != EffectType::Aggro) return Skill::FilterAllowApply(unit, type, result);
    result = unit.object().tag() == owner->MemberTag();
    return true;
}

void Skill_Rush::OnSkillAggro(Object* enemy) {
    if (PlayerController* unit = unitOf(enemy)) target = unit;
}

// Returns a circle around the whole path of the charge.
Skill::Area Skill_Rush::AreaOfBlow(const PlayerController& at) const {
    const Vector3 from = owner->LandPosition();
    const float half = RushSpeed * RushDuration / 2;
    return {from + (at.LandPosition() - from).normalized() * half, half + Radius};
}

Routine Skill_Rush::SkillAction() {
    if (AnimName.empty() || !animator) co_await owner->EndAndStart(owner->DoNextAI());
    inSkillAction = true;
    rushStarted = false;
    animator->play(AnimName);
    co_await owner->WaitForAnimState(AnimName, noLimit);
    while (!rushStarted && inSkillAction) co_await nextFrame();
    owner->ManualDeltaPositionMode = true; // the animation must not move the caster, since Charge() does
    co_await Charge();
    owner->ManualDeltaPositionMode = false;
    co_await EndCharge();
    inSkillAction = false;
    co_await owner->EndAndStart(owner->DoNextAI());
}

bool Skill_Rush::CanStrike(const PlayerController& unit) const {
    const float height = unit.transform().position().y - owner->transform().position().y;
    const int* hits = hitTargets.find(unit.id());
    return (!hits || *hits < RushAttackCount) && IsInRadius(unit) && !unit.IsDead() &&
           std::abs(height) <= Radius + unit.skinHeight * 0.5f;
}

void Skill_Rush::Strike(PlayerController& unit) {
    hitTargets[unit.id()]++;
    AddSkillEffects(unit);
    AddStatusEffects(unit);
    HitInfo hit = MakeHitInfo(unit);
    hit.Power *= DamagePower;
    hit.ImpactEffect = rushImpact;
    unit.object().send("OnHit", hit);
}

Routine Skill_Rush::Charge() {
    hitTargets.clear();
    float goalTime = battleTime() + RushDuration, impactCheckTime = battleTime();
    while (battleTime() < goalTime && inSkillAction) {
        owner->LimitMove(owner->transform().position() + owner->transform().forward() * (RushSpeed * stepLength()));
        const auto units = Held(FindTargets());
        const bool isDue = impactCheckTime <= battleTime();
        bool hasHit = false;
        for (size_t i = 0; isDue && i < units.size(); i++) {
            if (!inSkillAction || !units[i] || !CanStrike(*units[i])) continue;
            Strike(*units[i]);
            hasHit = true;
            if (RushHitFreeze <= 0) continue;
            goalTime += RushHitFreeze;
            owner->SetFreeze(RushHitFreeze, false);
            co_await owner->WaitForAISeconds(RushHitFreeze);
        }
        if (hasHit) impactCheckTime = battleTime() + RushAttackInterval;
        co_await physicsStep();
    }
}

Routine Skill_Rush::EndCharge() {
    std::string last = "Idle";
    if (inSkillAction) {
        if (!AnimName_Loop.empty()) {
            co_await owner->WaitForAnimState(AnimName_Loop, noLimit);
            co_await owner->WaitForAnimLength(0.9f - stepLength(), noLimit);
        }
        if (!AnimName_End.empty()) last = AnimName_End;
    }
    animator->play(last);
    co_await owner->WaitForAnimState(last, noLimit);
    co_await owner->WaitForAnimState("Idle", noLimit);
}

REGISTER(Skill_Rush, Skill) {
    FIELDS(AnimName_Loop, AnimName_End, DamagePower, RushSpeed, RushDuration, RushAttackCount, RushAttackInterval,
           RushHitFreeze);
    OPERATIONS(OnSkillAggro);
}

} // namespace game
