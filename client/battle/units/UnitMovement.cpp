// How a unit moves: by its animation and by pushes.
#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/units/MoveManager.h"
#include "engine/base/Number.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- By the animation ----

// While the unit walks, the movement manager needs the distance that the animation covers. Otherwise the animation
// moves the unit directly.
void PlayerController::onRootMotion(Vector3 moved) {
    if (!characterInfo || !battleScript() || !animator) return;
    if (!animator->flag(names::Move) || (IsPlayingSkill() && curStateName != "SkillMove")) UpdateDeltaPosition(moved);
    else MoveAccumulate += moved.length();
}

static bool isHitOrFrozen(const PlayerController& unit) {
    return unit.StateName() == "Hit" || unit.StateName() == "Stone" || unit.StateName() == "Frozen";
}

// Adds the unit's jump and knockback to `moved`, the movement of the animation.
static void addKnockback(PlayerController& unit, Vector3& moved) {
    moved *= unit.HitPower;
    const bool isHit = unit.StateName() == "Hit";
    if (isHit && unit.FreezeTime > battleTime()) return;
    const float time = frameTime();
    if (unit.bJump) {
        moved.y += unit.JumpPower * time;
        unit.JumpPower -= 19.6f * time;
        const float feet = unit.skinCollider ? (unit.skinCollider->centre.y - unit.skinCollider->height * 0.5f) *
                                                   unit.transform().scale().y
                                             : 0;
        if (unit.JumpPower < 0 && moved.y + unit.transform().position().y + feet < 0) {
            unit.bJump = false;
            unit.animator->set(names::FlyDamage, false);
        }
    }
    if (isHit && unit.ForceHitPower > 0) {
        moved += -unit.transform().forward() * (unit.ForceHitPower * time);
        unit.ForceHitPower -= unit.ForceHitPower * time;
    }
}

// Returns the units that the movement of an animation may pass through: always the unit itself. During a skill, also
// its allies and, if the skill has a target, all enemies except this target.
static const PlayerController::Ignored& passedThrough(const PlayerController& unit) {
    static PlayerController::Ignored passed;
    passed.assign(1, &unit.object());
    if (!unit.IsPlayingSkill()) return passed;
    for (Object& ally : objectsWithTag(unit.object().tag())) passed.push_back(&ally);
    for (auto& skill : unit.skills) {
        if (!skill || !skill->IsPlaying()) continue;
        const Object* target = skill->SelectedTarget();
        if (!target || target == &unit.object()) continue;
        for (Object& enemy : objectsWithTag(unit.EnemyTag())) passed.push_back(&enemy);
        std::erase(passed, target);
        break;
    }
    return passed;
}

void PlayerController::UpdateDeltaPosition(Vector3 moved) {
    const bool isAttacking = curStateName == "Attack", plays = IsPlayingSkill();
    if (ManualDeltaPositionMode || !(isAttacking || isHitOrFrozen(*this) || plays)) return;
    const Vector3 scale = transform().localScale();
    if (scale.x != 0) moved.x /= scale.x;
    if (scale.z != 0) moved.z /= scale.z;
    if (isAttacking) {
        auto* other = attackTarget && AttackMove != 0 ? attackTarget->component<Animator>() : nullptr;
        if (other && other->flag(names::Attack)) AttackMove = 0;
        moved *= AttackMove;
    }
    if (isHitOrFrozen(*this)) addKnockback(*this, moved);
    const Vector3 position = transform().position();
    if (!bJump) moved.y = -position.y;
    moved.x *= moveDelta_multiply;
    moved.z *= moveDelta_multiply;
    const bool passes =
        curStateName == "Hit" || (plays && bIgnoreRootMotionCollision) || (moved.x == 0 && moved.z == 0);
    if ((!passes && !GetCollideObstacle(position + moved, passedThrough(*this)).empty()) ||
        (Has(EffectType::Hold) && !Has(EffectType::Stun)))
        moved.x = moved.z = 0;
    StepTo(position + moved);
}

// ---- Pushes: velocities that fade ----

void PlayerController::SetPushPower(Vector3 power, bool limit) {
    bForceLimit = false;
    if (std::abs(power.x) > std::abs(ForcePushPower.x)) {
        ForcePushPower.x = power.x;
        bForceLimit = limit;
    }
    if (std::abs(power.z) > std::abs(ForcePushPower.z)) {
        ForcePushPower.z = power.z;
        bForceLimit = limit;
    }
    ForcePushPower.y = 0;
}

void PlayerController::SetPushPowerInfo(const HitInfo& hit) {
    const Vector3 position = transform().position(), point = hit.TargetPoint;
    switch (hit.forceDirection) {
        case eForceDirection::Point_OutSide: return SetPushPower((position - point).normalized() * hit.Power, false);
        case eForceDirection::Point_InSide: return SetPushPower((point - position).normalized() * hit.Power, false);
        case eForceDirection::Point_InSide_Axis: break;
        default: {
            const Object* source = hit.Projectile ? hit.Projectile.get()
                                   : hit.Attacker ? &hit.Attacker->object()
                                                  : nullptr;
            if (source) SetPushPower((position - source->transform().position()).normalized() * hit.Power, false);
            return;
        }
    }
    // Point_InSide_Axis: the unit is pulled to the point, but stops at the body of the attacker.
    const Vector3 push = (point - position).normalized() * hit.Power;
    SetPushPower(push, true);
    using Limit = sForcePushLimit;
    const float body = (hit.Attacker ? hit.Attacker->move_radius() : 0) + 0.2f;
    Limit& limit = ForceLimitInfo;
    limit.eRight = push.x < 0 ? Limit::LEFT : push.x > 0 ? Limit::RIGHT : Limit::NONE;
    limit.eUp = push.z > 0 ? Limit::UP : push.z < 0 ? Limit::DOWN : Limit::NONE;
    limit.forceLimitPos = position;
    if (limit.eRight != Limit::NONE) limit.forceLimitPos.x = point.x + (limit.eRight == Limit::LEFT ? body : -body);
    if (limit.eUp != Limit::NONE) limit.forceLimitPos.z = point.z + (limit.eUp == Limit::DOWN ? body : -body);
    limit.forceLimitPos.y = 0;
}

void PlayerController::SetForceLimitPos(Vector3 point, int right, int up) {
    using Limit = sForcePushLimit;
    ForceLimitInfo.forceLimitPos = point;
    ForceLimitInfo.eRight = right == 1 ? Limit::RIGHT : right == 2 ? Limit::LEFT : Limit::NONE;
    ForceLimitInfo.eUp = up == 1 ? Limit::UP : up == 2 ? Limit::DOWN : Limit::NONE;
}

// ---- Facing ----

void PlayerController::SetRotation(Quaternion rotation) {
    DesiredRotation = Quaternion::euler(0, rotation.yaw(), 0);
    DesiredRotationTime = 1;
    transform().setRotation(DesiredRotation);
}
void PlayerController::SetRotation(Vector3 point) {
    const Vector3 to = Vector3{point.x, 0, point.z} - LandPosition();
    if (to.length() > 0.01f) SetRotation(Quaternion::looking(to));
}
void PlayerController::SetDesiredRotation(Quaternion rotation) {
    transform().setRotation(slerp(transform().rotation(), DesiredRotation, DesiredRotationTime));
    DesiredRotation = Quaternion::euler(0, rotation.yaw(), 0);
    DesiredRotationTime = 0;
}

void PlayerController::SetDesiredRotation(Vector3 point) {
    const Vector3 to = point - transform().position();
    if (to.length() > 0.01f) SetDesiredRotation(Quaternion::looking(to));
}

void PlayerController::SetForceRotation(eForceDirection direction, Vector3 point) {
    auto turn = [&](float yaw) {
        const Vector3 now = transform().rotation().euler();
        transform().setRotation(Quaternion::euler(now.x, now.y + yaw, now.z));
    };
    auto face = [&](Vector3 along) {
        if (along.length() > 0.00001f) transform().setRotation(Quaternion::looking(along.normalized()));
    };
    switch (direction) {
        case eForceDirection::Direction_Relative_Left: return turn(90);
        case eForceDirection::Direction_Relative_Right: return turn(270);
        case eForceDirection::Direction_Absolute_Back: return transform().setRotation({});
        case eForceDirection::Direction_Absolute_Left: return transform().setRotation(Quaternion::euler(0, 90, 0));
        case eForceDirection::Direction_Absolute_Right: return transform().setRotation(Quaternion::euler(0, 270, 0));
        case eForceDirection::Point_InSide: return face(transform().position() - point);
        case eForceDirection::Point_OutSide: return face(point - transform().position());
        case eForceDirection::Direction_Relative_Back:
        case eForceDirection::Point_InSide_Axis: return;
    }
}

// ---- The destination ----

void PlayerController::MoveInitialize() {
    const float radius =
        skinCollider ? skinCollider->radius * transform().scale().length() / Vector3::one().length() : 0;
    _move_radius = Boss ? std::max(0.75f, static_cast<float>(roundToInt(radius * 4)) / 4) : 1;
}

bool PlayerController::ReachedDestTarget(Vector3 destination, float range) {
    if (moveTarget) {
        const PlayerController* unit = unitOf(moveTarget.get());
        range += move_radius() + (unit ? unit->move_radius() : 0);
    }
    return distance(LandPosition(), destination) <= range;
}

// Returns the destination or, if another unit stands there, the nearest point at the edge of that unit.
Vector3 PlayerController::RefreshReachedDestTarget(Vector3 destination) {
    Vector3 best = destination;
    float shortest = -1;
    for (auto* unit : CheckPointForCircles(destination, moveTarget.get())) {
        const Vector3 there = unit->LandPosition();
        const Vector3 edge = there + (LandPosition() - there).normalized() * (unit->move_radius() + move_radius());
        const float far = distance(edge, LandPosition());
        if (shortest >= 0 && far >= shortest) continue;
        best = edge;
        shortest = far;
    }
    return best;
}

// Returns the hero's position in the party's formation, which faces the given direction.
Vector3 PlayerController::GetFormationPosition(Vector3 centre, Vector3 direction) const {
    const Battle* battle = battleScript();
    Ref<Object> place =
        battle ? battle->player_placemap.valueOr(characterInfo->PLACE_INDEX + 1, nullptr) : Ref<Object>();
    if (!place) return transform().position();
    return centre + Quaternion::looking(direction) * (place->transform().position() - Vector3{-4.5f, 0, 0});
}

bool PlayerController::InGround() const {
    const Battle* battle = battleScript();
    return battle && transform().position().length() <= battle->GroundSize;
}

float PlayerController::RemainBackward() const {
    const Battle* battle = battleScript();
    return battle ? std::max(0.0f, battle->GroundSize - transform().position().length()) : 0;
}

static Vector3 flat(Vector3 direction) { return Vector3{direction.x, 0, direction.z}.normalized(); }

Vector3 PlayerController::WantedOutsideDir() const {
    if (!bReservedMove) return flat(transform().forward());
    return flat((ReservedMoveTarget ? ReservedMoveTarget->transform().position() : ReservedMovePos) -
                transform().position());
}
Vector3 PlayerController::WantedDir() const {
    const PlayerController* target = bReservedMove ? nullptr : unitOf(WantedTarget());
    return target ? flat(target->LandPosition() - LandPosition()) : WantedOutsideDir();
}

bool PlayerController::IsMove() const {
    static constexpr Name states[] = {"MoveTargetPos", "GoInside", "MoveTargetPosMulti", "SkillMove"};
    return std::ranges::find(states, curStateName) != std::end(states);
}
bool PlayerController::ForceMoveState() const {
    static constexpr Name states[] = {"BackToStart", "Victory", "MoveNextStage", "BackToEnd", "FirstGoInside"};
    return std::ranges::find(states, curStateName) != std::end(states);
}

// ---- Walking without MoveManager ----

void PlayerController::MoveFixedUpdate() {
    if (!bMoveState || !animator) return;
    static Ignored passed;
    passed.assign({&object(), moveTarget.get()});
    const Vector3 from = LandPosition(), goal{moveTargetPos.x, 0, moveTargetPos.z};
    Vector3 to = from + (goal - from).normalized() * animator->moved().length();
    if (!ForceMoveState()) {
        if (CheckIntersectLineCircle(from, goal, move_radius(), passed))
            to = CheckAllIntersectLineCircle(from, to, passed, true, 20, 5);
        const bool isBlocked = !GetCollideObstacle(to, passed).empty();
        if (isBlocked && GetCollideObstacle(from, passed).empty()) return;
    }
    if (bDrawDebugLine) MoveManager::DrawLines({from, to}, {});
    if (to != from)
        transform().setRotation(slerp(transform().rotation(), Quaternion::looking(to - from), frameTime() * 6));
    LimitMove(to);
}

bool PlayerController::MoveLowPriority(const Object& other) const {
    const PlayerController* unit = unitOf(&other);
    return unit && IsMove() && unit->IsMove() && unit->characterInfo->PLACE_INDEX < characterInfo->PLACE_INDEX;
}
void PlayerController::OnMoveCollide(Object*) {
    if (curStateName != "FirstGoInside") SetState(DoNextAI());
}

void PlayerController::SetFloorCondition(BATTLE_FLOOR_CONDITION condition) {
    if (condition == eFloorCondition) return;
    if (floorCondition) std::exchange(floorCondition, nullptr)->destroy();
    eFloorCondition = condition;
    const Battle* battle = battleScript();
    if (condition == BATTLE_FLOOR_CONDITION::NONE || !battle || !battle->floorConditionFX) return;
    Object& effect = clone(*battle->floorConditionFX, object());
    effect.setName("floorCondition");
    effect.transform().setLocalScale({1, 1, 1});
    floorCondition = effect;
}

} // namespace game
