// Whom a unit fights or heals.
#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/Trouble.h"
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

// ---- Search ----

static Object* woundedAlly(const PlayerController& healer) {
    std::vector<PlayerController*> wounded;
    eachUnit(healer.MemberTag(), [&](PlayerController& ally) {
        if (&ally == &healer || ally.IsDead() || isSummonHero(ally) || ally.IsStone() || ally.IsInvisible()) return;
        if (ally.HP() == ally.characterInfo->HPMaximum || ally.HPRate() > 0.9f) return;
        wounded.push_back(&ally);
    });
    wounded = healable(std::move(wounded));
    const auto weakest = std::ranges::min_element(wounded, {}, &PlayerController::HPRate);
    return weakest == wounded.end() ? nullptr : &(*weakest)->object();
}

// A sleeper may have been struck a moment ago, and falls asleep again in his next step.
static bool isAsleep(const PlayerController& unit) { return unit.IsSleep() || unit.object().component<LeftAlone>(); }

static Object* nearestForMonster(const PlayerController& monster) {
    if (PlayerController* current = unitOf(monster.attackTarget.get());
        current && monster.attackTarget->tag() == monster.EnemyTag() && !current->IsDead() && !current->IsInvisible())
        return monster.attackTarget.get();
    Object* nearest = nullptr;
    float shortest = 0;
    eachUnit(monster.EnemyTag(), [&](PlayerController& enemy) {
        if (&enemy == &monster || enemy.IsDead() || enemy.IsAirHolding() || isAsleep(enemy) || enemy.IsInvisible())
            return;
        const float far = distance(enemy.transform().position(), monster.transform().position());
        if (nearest && far >= shortest) return;
        nearest = &enemy.object();
        shortest = far;
    });
    return nearest;
}

static bool hasRunOff(const PlayerController& hero, const PlayerController& enemy) {
    return isLed(hero) && runsHome(enemy) && (Battle::IsDecided() || !hero.IsInAttackRange(enemy));
}

// His own skill may have chosen one whom all others wait for: who still walks in, or is out of the fight for a while.
static bool isPassedOver(const PlayerController& hero, const PlayerController& enemy) {
    if (!isLed(hero)) return false;
    if (hasRunOff(hero, enemy)) return true;
    return (enemy.StateName() == "FirstGoInside" || enemy.IsAirHolding() || isAsleep(enemy)) && !wasSentTo(hero, enemy);
}

Object* PlayerController::SearchTarget() {
    if (bringsBomb(*this) && isAlive(selectedTarget) && selectedTarget->tag() == EnemyTag())
        return selectedTarget.get();
    if (bHealer() && aggroResetCount == 0)
        if (Object* ally = woundedAlly(*this)) return ally;
    if (characterInfo->Job == JOB_TYPE::Totem_Heal) return nullptr;
    const PlayerController* selected = isAlive(selectedTarget) ? unitOf(selectedTarget.get()) : nullptr;
    if (selected && bHealer() && selectedTarget->tag() == MemberTag()) return selectedTarget.get();
    if (selected && selectedTarget->tag() == EnemyTag() && !selected->IsInvisible() && !isPassedOver(*this, *selected))
        return selectedTarget.get();
    if (IsInvisible()) return nullptr;
    if (object().tag() == names::Monster) return nearestForMonster(*this);
    Object* enemy = FindNearestEnemy();
    const PlayerController* unit = unitOf(enemy);
    return unit && unit->bCanAutoSelection ? enemy : nullptr;
}

// Enemies outside the ground come last.
Object* PlayerController::FindNearestEnemy(int* outside) const {
    const Battle* battle = battleScript();
    Object* nearest = nullptr;
    float shortest = 0;
    int walkingIn = 0;
    eachUnit(EnemyTag(), [&](PlayerController& enemy) {
        if (&enemy == this || enemy.IsDead() || enemy.IsAirHolding() || isAsleep(enemy) || enemy.IsInvisible() ||
            hasRunOff(*this, enemy))
            return;
        if (enemy.StateName() == "FirstGoInside") {
            walkingIn++;
            return;
        }
        float far = groundDistance(*this, enemy);
        if (battle && enemy.LandPosition().length() > battle->GroundSize) far += battle->GroundSize;
        if (nearest && far >= shortest) return;
        nearest = &enemy.object();
        shortest = far;
    });
    if (outside) *outside = walkingIn;
    return nearest;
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
    if (!CanMove()) { // DoNextAI carries it out later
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
    if (!force && isLed(*this) && obeysOrder(*this) && !wasSentTo(*this, *unit)) return; // his arrow may land later
    if (bHealer() && attackTarget && attackTarget->tag() == object().tag()) { // heals a hero who needs it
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
    constexpr int taunt = 10; // no enemy draws a unit as strongly by its blows alone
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
