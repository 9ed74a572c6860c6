// The states in which a unit walks, or waits for others to arrive.
#include <algorithm>
#include <limits>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/minds/WaveClock.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/BattleCamera.h"
#include "client/battle/units/Leaderless.h"
#include "client/model/Tutorial.h"
#include "client/presentation/SoundManager.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/sound/SoundSource.h"

namespace game {

static constexpr float noLimit = std::numeric_limits<float>::max();

static void walk(PlayerController& unit, bool on) {
    unit.bMoveState = on;
    if (unit.animator) unit.animator->set(names::Move, on);
    if (!on) return;
    // If the walk has interrupted a fall, this clears what the fall has set.
    unit.bJump = false;
    unit.animSpeed = 1;
    unit.ForceHitPower = 0;
    if (unit.animator) unit.animator->set(names::FlyDamage, false);
}

Routine PlayerController::MoveTarget(Ref<Object> Target) {
    SetStayMode(false);
    moveTarget = Target;
    if (!Target) co_await EndAndStart(DoNextAI());
    co_await EndAndStart(MoveTargetPos(Target->transform().position()));
}

// ---- To a point, or behind a moving target ----

// Returns how near the unit goes to its target, in metres between their bodies. Units that don't shoot go nearer than
// they have to, so that small movements of the target don't matter.
static float arrivalMargin(const PlayerController& unit) {
    const PlayerController* target = unitOf(unit.moveTarget.get());
    const float range = target ? strikingRange(unit, *target) : unit.characterInfo->AtkRange;
    if (unit.projectile) return range;
    const JOB_TYPE job = unit.characterInfo->Job;
    const bool keepsAway = job == JOB_TYPE::Ranged || job == JOB_TYPE::Support;
    return keepsAway ? std::max(range * 0.5f, range - 1) : range * 0.5f;
}

enum class Walk { GoesOn, Arrived, SeesNearerEnemy };

static Walk follow(PlayerController& unit, Object*& nearer) {
    unit.moveTargetPos = unit.moveTarget->transform().position();
    unit.moveTargetPos.y = 0;
    PlayerController* target = unitOf(unit.moveTarget.get());
    if (target && (target->IsInvisible() || (isLed(unit) && runsHome(*target)) || !target->object().isActive() ||
                   target->IsDead() || (target->StateName() == "FirstGoInside" && !wasSentTo(unit, *target)))) {
        unit.moveTarget = nullptr;
        return Walk::Arrived;
    }
    const float reach = (target ? target->move_radius() : 0) + unit.move_radius() + unit.dest_goal_range;
    if (distance(unit.LandPosition(), unit.moveTargetPos) <= reach) return Walk::Arrived;
    if (unit.moveTarget->tag() != unit.EnemyTag() || unit.selectedTarget) return Walk::GoesOn;
    nearer = unit.FindNearestEnemy();
    const bool isBetter = nearer && !unit.CanBeAttack(unit.moveTarget.get()) && unit.CanBeAttack(nearer);
    return isBetter ? Walk::SeesNearerEnemy : Walk::GoesOn;
}

// Returns an enemy in reach whom the hero strikes instead, because others block the way to his target. Null: he goes
// on.
static PlayerController* enemyOnBlockedWay(const PlayerController& unit, float stuck) {
    constexpr float patience = 0.5f; // seconds
    const bool isToStrike = !unit.moveTarget || unit.moveTarget->tag() == unit.EnemyTag();
    const bool mayStop = isToStrike && !goesToPlace(unit) && !leavesDanger(unit);
    return stuck > patience && mayStop ? enemyInReach(unit) : nullptr;
}

Routine PlayerController::MoveTargetPos(Vector3 Target) {
    Target.y = 0;
    walk(*this, true);
    if (animator) {
        animator->reset(names::Attack);
        if (Attacking || (!animator->isIn("Run") && !animator->isIn("Idle"))) animator->play("Run");
    }
    Attacking = false;
    dest_goal_range = arrivalMargin(*this);
    walksSince = battleTime();
    if (const Battle* battle = battleScript(); battle && Target.length() > battle->GroundSize)
        Target = Target.normalized() * battle->GroundSize;
    moveTargetPos = Target;
    SetRotation(Target);

    const bool isForTarget = moveTarget != nullptr;
    float stuck = 0;
    Vector3 before = LandPosition();
    while (!IsDead() && !Has(EffectType::Hold) && !isHeldBack(*this)) {
        const bool stands = distance(LandPosition(), before) < 0.1f;
        stuck = stands ? stuck + stepLength() : 0;
        if (!stands) before = LandPosition();
        if (PlayerController* other = enemyOnBlockedWay(*this, stuck)) {
            bMoveState = false;
            selectedTarget = nullptr; // the StandingOrder still knows a target that the player has chosen
            co_await EndAndStart(Attack(other->object()));
        }
        if (moveTarget) {
            Object* nearer = nullptr;
            const Walk walking = follow(*this, nearer);
            if (walking == Walk::Arrived) break;
            if (walking == Walk::SeesNearerEnemy) {
                bMoveState = false;
                attackTarget = nullptr;
                co_await EndAndStart(MoveTarget(nearer));
            }
        } else if (isForTarget || stuck > 3 || isLateToRegroup(*this)) {
            break; // the target is gone, the way is blocked, or enemies have come before the hero has regrouped
        }
        if (distance(LandPosition(), moveTargetPos) < 0.1f) break;
        co_await physicsStep();
    }

    bMoveState = false;
    if (!CanBeAttack(moveTarget.get()) && !isHeldBack(*this)) {
        if (animator) animator->set(names::Move, false);
        co_await WaitForAISeconds(0.3f);
    }
    if (bStayMode) StayModeTime = battleTime();
    if (auto* order = object().component<StandingOrder>(); order && !Has(EffectType::Hold))
        order->OnArrival(moveTargetPos);
    Tutorial::SendTutorialMessage("EVENT_BATTLE_PLAYERMOVE");
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::MoveTargetPosMulti(std::vector<Vector3> Targets) {
    walk(*this, true);
    if (animator) animator->play("Run");
    for (Vector3 point : Targets) {
        moveTargetPos = point;
        do {
            moveTargetPos = RefreshReachedDestTarget(moveTargetPos);
            moveTargetPos.y = 0;
            co_await physicsStep();
        } while (!ReachedDestTarget(moveTargetPos, moveTarget ? characterInfo->AtkRange : 0.1f));
    }
    walk(*this, false);
    if (!moveTarget) co_await EndAndStart(DoNextAI());
    SelectTarget(moveTarget.get());
    co_await nextFrame();
    co_await EndAndStart(DoNextAI()); // reached only if SelectTarget() has set no other state
}

// ---- The beginning and the end of a zone ----

static float toStart(const PlayerController& unit) { return distance(unit.StartPosition, unit.transform().position()); }

Routine PlayerController::BackToStart() {
    walk(*this, true);
    moveTargetPos = StartPosition;
    const float whole = toStart(*this);
    const float near = (skinCollider ? skinCollider->radius : 0) + 1.5f;
    while (toStart(*this) > near) {
        const Quaternion wanted = Quaternion::looking(StartPosition - transform().position());
        SetRotation(slerp(transform().rotation(), wanted, 1 / whole));
        co_await physicsStep();
    }
    for (float before = toStart(*this); before > 0.1f;) {
        co_await physicsStep();
        const float now = toStart(*this);
        if (now > before) break;
        before = now;
    }
    walk(*this, false);
    if (bStartWalking && footstep) SoundManager::Instance().StopSound(std::exchange(footstep, nullptr));
    const bool isFirst = std::exchange(bStartWalking, false);
    co_await EndAndStart(isFirst ? WaitAllReady() : WaitMyTurn());
}

Routine PlayerController::WaitAllReady() {
    std::vector<Ref<PlayerController>> heroes;
    eachUnit(names::Player, [&](PlayerController& hero) { heroes.emplace_back(hero); });
    auto isWalkingIn = [](const Ref<PlayerController>& hero) { return hero && !hero->IsDead() && hero->bStartWalking; };
    do co_await physicsStep();
    while (!BattleCamera::IsIntroComplete() || std::ranges::any_of(heroes, isWalkingIn));

    const Name side = object().tag();
    const bool fights = side == names::Player || (side == names::Monster && battleScript() && Battle::ArenaMode());
    co_await EndAndStart(fights ? DoNextAI() : FirstGoInside());
}

Routine PlayerController::WaitMyTurn() {
    SetDesiredRotation(StartRotation);
    if (animator && animator->flag(names::Victory)) {
        co_await WaitForAnimState("Idle", noLimit);
        co_await EndAndStart(WaitMyTurn());
    }
    const Battle* battle = battleScript();
    if (battle && !battle->IsFirstWave()) co_await WaitForAISeconds(1);
    co_await EndAndStart(DoNextAI());
}

static bool isWithin(const PlayerController& unit, Vector3 place, float share) {
    const Battle* battle = unit.battleScript();
    return !battle || place.length() <= battle->GroundSize * share;
}
static bool isWithin(const PlayerController& unit, float share) {
    return isWithin(unit, unit.transform().position(), share);
}

// Returns the point to which an arriving monster walks (see WaveClock). A monster that has strayed from its path goes
// to the middle.
static Vector3 wayIn(const PlayerController& unit) {
    const Vector3 place = unit.LandPosition(), ahead = unit.transform().forward(),
                  goal = WaveClock::goalFrom(place, ahead);
    return dot(place, ahead) < 0 && isWithin(unit, goal, 0.5f) ? goal : Vector3();
}

Routine PlayerController::FirstGoInside() {
    const Battle* battle = battleScript();
    if (battle && transform().position().length() >= battle->GroundSize * 0.9f) {
        moveTarget = nullptr;
        moveTargetPos = wayIn(*this);
        walk(*this, true);
        while (!isWithin(*this, 0.75f)) co_await physicsStep();
        walk(*this, false);
    }
    co_await nextFrame();
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::GoInside() {
    if (animator) animator->set(names::Groggy, false);
    moveTarget = nullptr;
    moveTargetPos = {};
    walk(*this, true);
    while (!isWithin(*this, 0.8f)) co_await physicsStep();
    walk(*this, false);
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::WaitEnemies() {
    bWaitMonsterIn = false;
    const Name enemies = object().tag() == names::Player ? names::Monster : names::Player;
    for (;;) {
        bool isHere = false;
        eachUnit(enemies, [&](PlayerController& enemy) { isHere |= !enemy.IsDead() && isWithin(enemy, 0.8f); });
        if (isHere) break;
        co_await physicsStep();
    }
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::ReadyToWave(Vector3 Dest, Vector3 LookDir) {
    walk(*this, true);
    moveTargetPos = Dest;
    while (distance(transform().position(), Dest) > 0.2f) co_await physicsStep();
    selectedTarget = moveTarget = attackTarget = nullptr;
    if (animator) animator->set(names::Move, false);
    co_await physicsStep();
    transform().setRotation(Quaternion::looking(LookDir));
    bMoveState = bReadyToWave = false;
    co_await EndAndStart(DoNextAI());
}

// Walks back to the start position after a fight. As long as bReserveBackToEnd is set, the unit then stays there.
Routine PlayerController::BackToEnd() {
    bBackToEndComplete = IsFallDown = false;
    object().send("OnSkillCancel");
    if (animator && animator->isIn("Attack")) animator->play("Idle");
    moveTarget = nullptr;
    moveTargetPos = StartPosition;
    walk(*this, true);
    float stuck = 0; // seconds without getting nearer: others may stand in its way
    for (float before = toStart(*this); before > 0.1f && stuck < 1;) {
        co_await physicsStep();
        const float now = toStart(*this);
        if (now > before) break;
        stuck = now < before ? 0 : stuck + stepLength();
        before = now;
    }
    if (animator) animator->set(names::Move, false);
    bBackToEndComplete = true;
    co_await EndAndStart(DoNextAI());
}

// Never ends: the next zone gives the unit a new state.
Routine PlayerController::MoveNextStage() {
    co_await WaitForAnimState("Idle", noLimit);
    const Battle* ground = battleScript();
    moveTargetPos = StartPosition + Vector3{3 * (ground ? ground->GroundSize : 5), 0, 0};
    co_await WaitForAISeconds(1);
    walk(*this, true);
    co_await WaitForAnimState("Run", noLimit);
    if (Battle* battle = battleScript(); battle && battle->FootstepSound && !battle->bFootstepPlaying) {
        battle->bFootstepPlaying = true;
        footstep = SoundManager::Instance().PlaySound(battle->FootstepSound, object(), 1, true);
    }
    for (;;) co_await physicsStep();
}

} // namespace game
