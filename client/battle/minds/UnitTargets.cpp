// Whom a unit can strike, and how it takes orders. How it chooses a target by itself: see NextStep.cpp.
#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/StatusRules.h"
#include "engine/draw/Camera.h"

namespace game {

bool PlayerController::IsInvisible() const { return stat_NonTarget || InvisibleRemainTime > battleTime(); }

static float groundDistance(const PlayerController& a, const PlayerController& b) {
    return distance(a.LandPosition(), b.LandPosition());
}

bool PlayerController::IsInAttackRange(const PlayerController& unit) const {
    return !unit.IsDead() &&
           groundDistance(*this, unit) <= move_radius() + unit.move_radius() + strikingRange(*this, unit);
}

bool PlayerController::CanBeAttack(const Object* target) const {
    if (IgnoreAttackTarget) return false;
    if (!target) return true;
    if (IsAirHolding() || IsStone() || IsPlayingSkill() || IsFrozen() || IsFear()) return false;
    const PlayerController* unit = unitOf(target);
    return unit && IsInAttackRange(*unit) && !unit->IsInvisible();
}

// ---- Orders ----

bool PlayerController::CanMove() const {
    static constexpr Name busy[] = {"ReadyToWave", "BackToStart", "BackToEnd", "WaitAllReady", "Hit"};
    if (std::ranges::find(busy, curStateName) != std::end(busy)) return false;
    if (curStateName == "EscapeJam" && !goesToPlace(*this) && !turnsToFoe(*this)) return false;
    if (IsPreventMove() || IsPlayingSkill() || Has(EffectType::Hold) || IsFear() || bReserveBackToEnd) return false;
    return bAbleMove && !motionOf(*this);
}

void PlayerController::SelectTargetPos(Vector3 point) {
    if (bTutorialControl && !bTutorialAllowMove) return;
    if (!CanMove()) {
        bReservedMove = true;
        ReservedMoveTarget = nullptr;
        ReservedMovePos = point;
        return;
    }
    bReservedMove = false;
    selectedTarget = moveTarget = nullptr;
    SetState(MoveTargetPos(point));
    if (Camera* camera = Camera::main()) camera->object().send("StartInteractionMode");
    callLater("EndInteractionCam", 1);
}

void PlayerController::SelectTargetPosMulti(std::vector<Vector3> points, Object* target) {
    bReservedMoveMulti = !CanMove();
    if (bReservedMoveMulti) {
        ReservedMoveMulti = std::move(points);
        ReservedMoveTarget = target;
        return;
    }
    selectedTarget = moveTarget = target;
    SetState(MoveTargetPosMulti(std::move(points)));
}

void PlayerController::SelectTarget(Object* target) {
    if (bTutorialControl && target) {
        if (target->tag() == names::Monster && !bTutorialAllowAttack) return;
        if (target->tag() == names::Player && !bTutorialAllowHeal) return;
    }
    if (!CanMove()) { // DoNextAI() carries the order out later
        bReservedMove = true;
        ReservedMoveTarget = target;
        ReservedMovePos = {};
        return;
    }
    bReservedMove = false;
    selectedTarget = target;
    if (!CanBeAttack(target)) SetState(MoveTarget(target));
    else if (attackTarget != selectedTarget || !Attacking) SetState(DoNextAI());
}

// ---- Aggro ----

void PlayerController::TryAggroTarget(Object* target, bool force) {
    const PlayerController* unit = unitOf(target);
    if (!unit) return;
    // The hero's blow may land after the player has sent him elsewhere. It must not make him return to the enemy.
    if (!force && isLed(*this) && obeysOrder(*this) && !wasSentTo(*this, *unit)) return;
    // A healer stays with a hero who still needs him.
    if (bHealer() && attackTarget && attackTarget->tag() == object().tag()) {
        const PlayerController* patient = unitOf(attackTarget.get());
        if (patient && patient->characterInfo->HPMaximum > 0 && patient->HPRate() <= 0.9f) return;
    }
    if (!force && !LastAggroTarget && moveTarget && moveTarget->tag() == EnemyTag()) {
        const PlayerController* current = unitOf(moveTarget.get());
        if (current && (moveTarget.get() == target || unit->AggroValue < current->AggroValue)) {
            KeepAggroTarget(moveTarget.get());
            LastAggroValue = current->AggroValue;
            LastAggroTime = 3;
        }
    }
    if (unit->AggroValue > LastAggroValue) {
        if (LastAggroTarget.get() != target && selectedTarget.get() != target && attackTarget.get() != target)
            object().send("OnAggroDamage", target);
        KeepAggroTarget(target);
        LastAggroValue = unit->AggroValue;
        SelectTarget(target);
    }
    if (LastAggroTarget.get() == target) LastAggroTime = 3;
}

void PlayerController::OnAggro(Object* target) {
    KeepAggroTarget(target);
    LastAggroValue = 10;
    LastAggroTime = 5;
    if (characterInfo && bHealer()) aggroResetCount = 2;
    SelectTarget(target);
}
void PlayerController::OnSkillAggro(Object* target) { OnAggro(target); }
void PlayerController::KeepAggroTarget(Object* target) {
    LastAggroTarget = target;
    LastAggroUnit = unitOf(target);
}
Object* PlayerController::AggroTarget() const { return LastAggroTime > 0 ? LastAggroTarget.get() : nullptr; }

bool isTaunted(const PlayerController& unit) {
    constexpr int taunt = 10; // the LastAggroValue of a taunt; without a taunt it is lower
    return unit.LastAggroValue >= taunt && isAlive(unit.AggroTarget());
}

Object* PlayerController::WantedTarget() const {
    for (auto* target : {&selectedTarget, &moveTarget, &attackTarget})
        if (const PlayerController* unit = unitOf(target->get()); unit && !unit->IsDead()) return target->get();
    return nullptr;
}

float PlayerController::pick_radius() const {
    return Boss ? std::max(0.75f, move_radius() + pick_radius_offset) : move_radius();
}

} // namespace game
