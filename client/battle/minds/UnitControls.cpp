// The states of a unit that is afraid, held by a status, or makes room for others.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/MoveManager.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

static void forgetTargets(PlayerController& unit) {
    unit.bMoveState = false;
    unit.attackTarget = unit.moveTarget = unit.selectedTarget = nullptr;
}

// Runs to a point nearby. As long as the fear lasts, DoNextAI() begins this state again.
Routine PlayerController::Fear() {
    if (auto* runner = object().component<Leaderless>(); runner && bAbleMove) co_await EndAndStart(runner->GoHome());
    IsFallDown = false;
    Vector3 away = transform().right();
    if (Object* enemy = FindNearestEnemy()) {
        const float body = skinCollider ? skinCollider->radius : 0;
        const Vector3 there = enemy->transform().position();
        if (distance(there, transform().position()) <= gameRandom().range(2.0f, 3.0f) * body)
            away = (LandPosition() - there).normalized();
    }
    Vector3 point = LandPosition() + away * gameRandom().range(2 * move_radius(), 3 * move_radius());
    if (const Battle* battle = battleScript())
        point = point.normalized() * std::min(point.length(), battle->GroundSize);
    if (moveManager) point = moveManager->LimitPosition(point, false);
    moveTarget = selectedTarget = nullptr;
    co_await EndAndStart(MoveTargetPos(point));
}

// Returns the direction in which the unit leaves the crowd: straight away from it. A hero turns aside if he would come
// to stand in the next crowd, outside the ground or where a blow will fall.
static Vector3 wayOut(const PlayerController& unit, Vector3 crowd) {
    const Vector3 away = -crowd.normalized();
    if (!isLed(unit)) return away;
    const float far = 2 * unit.move_radius();
    const bool isInDanger = isInStruckPlace(unit, unit.LandPosition());
    const Battle* battle = unit.battleScript();
    for (const float turn : {0.0f, 40.0f, -40.0f, 80.0f, -80.0f}) {
        const Vector3 along = Quaternion::around(Vector3::up(), turn) * away, there = unit.LandPosition() + along * far;
        if (battle && there.length() > battle->GroundSize) continue;
        if (!isInDanger && isInStruckPlace(unit, there)) continue; // the unit would stop before the struck place
        if (unit.GetCollideObstacle(there, 0.8f).empty()) return along;
    }
    return away;
}

Routine PlayerController::EscapeJam() {
    bool moves = false;
    // A hero steps aside only as far as he can still strike his target.
    const Ref<PlayerController> target = isLed(*this) ? unitOf(SearchTarget()) : nullptr;
    constexpr float longest = 0.5f; // seconds that a hero may spend on stepping aside
    const float begun = battleTime();
    const auto losesTarget = [&](Vector3 step) {
        if (!target || target->IsDead()) return false;
        const float reach = move_radius() + target->move_radius() + characterInfo->AtkRange;
        return distance(LandPosition() + step, target->LandPosition()) > reach;
    };
    for (;;) {
        Vector3 crowd;
        int count = 0;
        for (auto* other : GetCollideObstacle(LandPosition(), 0.8f)) {
            if (other->IsDead() || other->bMoveState || other->IsPlayingSkill() || other->StateName() == "EscapeJam")
                continue;
            crowd += (other->transform().position() - LandPosition()).normalized();
            count++;
        }
        if (count == 0) break;
        if (!moves) {
            constexpr float worthIt = 0.3f; // metres: shorter steps aside are not worth it
            if (crowd.length() < 0.1f) crowd = transform().forward();
            const Vector3 out = wayOut(*this, crowd);
            if (losesTarget(out * worthIt)) break;
            moves = ManualDeltaPositionMode = true;
            if (animator) animator->set(names::Move, true);
            SetRotation(LandPosition() + out);
        }
        const float step = animator ? animator->moved().length() : 0;
        const Vector3 before = LandPosition();
        if (losesTarget(transform().forward() * step) || (target && battleTime() - begun > longest)) break;
        StepTo(before + transform().forward() * step);
        if (step > 0 && (LandPosition() - before).length() < step / 2)
            break; // stopped by the edge of the ground, or of a place where a blow will fall
        co_await nextFrame();
    }
    if (moves) ManualDeltaPositionMode = false;
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::Groggy() {
    forgetTargets(*this);
    if (animator) {
        animator->set(names::Move, false);
        animator->set(names::Groggy, true);
    }
    constexpr float moment = 1;
    const float since = battleTime();
    while (IsGroggy()) {
        if (object().tag() == names::Monster && battleTime() < since + moment) UnitWords::tellDizzy(*this);
        co_await physicsStep();
    }
    if (animator) animator->set(names::Groggy, false);
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::Sleep() {
    forgetTargets(*this);
    if (animator) {
        animator->set(names::Move, false);
        animator->set(names::Groggy, true);
        if (animator->hasState("Groggy01")) animator->crossFade("Groggy01", 0.3f);
    }
    while (IsSleep()) co_await physicsStep();
    if (animator) animator->set(names::Groggy, false);
    co_await EndAndStart(DoNextAI());
}

// Returns a hit without damage. It makes the unit flinch or fall when a status such as Frost has ended.
static HitInfo harmlessHit(PlayerController& unit, HitInfo::DamageType kind) {
    HitInfo hit(nullptr, &unit, 0);
    hit.Type = kind;
    hit.Power = 0;
    hit.bUseHitEffect = false;
    return hit;
}

Routine PlayerController::Frozen() {
    IsFallDown = false;
    forgetTargets(*this);
    while (IsFrozen()) {
        SetFreeze(std::max(frameTime(), 0.1f), false);
        co_await nextFrame();
    }
    co_await EndAndStart(Hit(harmlessHit(*this, HitInfo::DamageType::Hit)));
}

Routine PlayerController::Stone() {
    IsFallDown = false;
    forgetTargets(*this);
    const bool wasFalling = prevStateName == "Hit" || bJump;
    while (IsStone()) {
        SetFreeze(std::max(frameTime(), 0.1f), false);
        co_await nextFrame();
    }
    if (wasFalling) co_await EndAndStart(Hit(harmlessHit(*this, HitInfo::DamageType::Hit)));
    if (animator) animator->play("Idle");
    co_await WaitForAISeconds(0.3f);
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::AirHold() {
    if (Has(EffectType::DamageReflection)) Status.ClearStatus(EffectType::DamageReflection);
    IsFallDown = false;
    forgetTargets(*this);
    if (animator) {
        animator->set(names::Move, false);
        if (animator->hasState("AirHold")) animator->crossFade("AirHold", 0.3f);
    }
    bJump = true;
    while (IsAirHolding()) {
        co_await nextFrame();
        Vector3 place = transform().position();
        place.y = std::clamp(place.y + frameTime(), 0.0f, 2.0f);
        transform().setPosition(place);
    }
    HitInfo fall = harmlessHit(*this, HitInfo::DamageType::FlyDamage);
    fall.Power = 1;
    co_await EndAndStart(Hit(fall));
}

} // namespace game
