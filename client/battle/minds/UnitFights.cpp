// The states in which a unit attacks, is hit, dies and wins.
#include <limits>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/model/Tutorial.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"

namespace game {

static constexpr float noLimit = std::numeric_limits<float>::max();

// ---- Attack ----

// Chooses the next attack animation: two alternate, more than two come in turn.
static void chooseMotion(PlayerController& unit) {
    if (unit.attackCountMotion > 2) {
        unit.curAttackCountMotion = static_cast<float>(roundToInt(unit.curAttackCountMotion + 1));
        if (unit.curAttackCountMotion >= unit.attackCountMotion) unit.curAttackCountMotion = 0;
        unit.animator->set(names::AttackParam, unit.curAttackCountMotion);
    } else {
        unit.animator->set(names::AttackParam, unit.animator->number(names::AttackParam) == 1 ? 0.0f : 1.0f);
    }
}

Routine PlayerController::Attack(Ref<Object> Target) {
    const Battle* battle = battleScript();
    const float interval = (1 + (battle ? battle->TestAttackTerm : 0)) / ModifyAttackSpeed(characterInfo->AtkSpeed);
    const float elapsed = battleTime() - lastAttackTime;
    if (!Target || !CanBeAttack(Target.get())) co_await EndAndStart(DoNextAI());
    if (animator) animator->set(names::Move, false);
    attackTarget = moveTarget = Target;
    if (interval > elapsed) co_await EndAndStart(AttackDelay(interval - elapsed));

    lastAttackTime = battleTime();
    AttackMove = 1;
    Attacking = true;
    bMoveState = false;
    if (animator) {
        chooseMotion(*this);
        animator->trigger(names::Attack);
    }
    co_await physicsStep();
    co_await WaitForAnimState("Attack", noLimit);
    if (bHealer() && aggroResetCount >= 1) aggroResetCount--;
    while (Attacking && animator && !animator->isIn("Idle")) co_await nextFrame();
    const bool isAsked = !bTutorialControl || (object().tag() == names::Player && selectedTarget);
    if (bTutorialControl && isAsked) {
        constexpr float look = 0.3f; // seconds to look at the attack before the tutorial goes on
        bTutorialAllowAttack = bTutorialAllowHeal = false;
        co_await WaitForAISeconds(look);
    }
    if (isAsked) Tutorial::SendTutorialMessage("EVENT_BATTLE_PLAYERATTACK");
    co_await EndAndStart(DoNextAI());
}

Routine PlayerController::AttackDelay(float times) {
    co_await WaitForAISeconds(std::max(0.0f, times));
    co_await EndAndStart(Attack(attackTarget));
}

// ---- Hit ----

static void shakeCamera() {
    if (Camera* camera = Camera::main()) camera->object().send("SetShake", 0.3f);
}

static void faceTheBlow(PlayerController& unit, const HitInfo& info) {
    if (info.Projectile) unit.SetRotation(Quaternion::looking(-info.Projectile->transform().forward()));
    else if (info.Attacker) unit.SetRotation(info.Attacker->transform().position());
}

static void beginFall(PlayerController& unit) {
    shakeCamera();
    unit.IsFallDown = true;
    if (unit.IsDead()) unit.bHitMotion_Die = true;
    if (!unit.animator) return;
    unit.animator->set(names::Groggy, false);
    unit.animator->trigger(names::Crush);
}

// Returns how many seconds a thrown unit rises, counted in physics steps like its movement.
static float riseTime(float power) {
    float time = 0;
    for (; power >= 0; power -= 19.6f * 0.02f) time += 0.02f;
    return time;
}

static void tellOfHit(PlayerController& unit, const HitInfo& info) {
    unit.object().send("OnHitSound", info);
    if (!unit.IsDead()) return;
    // Ends the effects of the dead unit's statuses: they would stay in the air where it stood until its fall is over.
    // The effect of a bomb is kept, since it would end with an explosion.
    for (auto& [type, body] : unit.EffectStatus)
        if (body && type != EffectType::Bomb) body->send("SetDuration", 0.0f);
    if (unit.hud) unit.hud->ShowDeadMessage(unit);
    if (Battle* battle = unit.battleScript()) battle->object().send("OnDead", &unit.object());
}

static void stopActing(PlayerController& unit) {
    unit.animSpeed = 1;
    unit.bMoveState = unit.ManualDeltaPositionMode = false;
    if (unit.animator) unit.animator->set(names::Move, false);
    unit.object().send("OnSkillCancel");
}

// Returns how the unit reacts: it flinches (Hit), is knocked down (Crush) or is thrown into the air (FlyDamage). A unit
// that dies or is in the air never just flinches.
static HitInfo::DamageType motionOf(const PlayerController& unit, const HitInfo& info) {
    using enum HitInfo::DamageType;
    if (unit.IsAirHolding()) return FlyDamage;
    if (unit.IsDead() && (!info.bForceDamageMotion || info.Type == Hit)) return Crush;
    const bool isInAir = unit.bJump || (unit.animator && unit.animator->flag(names::FlyDamage));
    return info.Type == Hit && isInAir ? Crush : info.Type;
}

Routine PlayerController::Hit(HitInfo info) {
    tellOfHit(*this, info);
    stopActing(*this);
    if (!info.bNoFreeze) SetFreeze(0.1f, IsDead());
    faceTheBlow(*this, info);
    if (IsDead() && DestructionObject) co_return co_await FallApart();
    if (IsDead() && !DeathAnimName.empty()) co_return co_await DieInOwnWay();

    const HitInfo::DamageType motion = motionOf(*this, info);
    if (motion == HitInfo::DamageType::FlyDamage) co_await BeThrown(info);
    else if (motion == HitInfo::DamageType::Crush) co_await BeKnockedDown(info);
    else co_await Flinch(info);
    if (IsDead() && motion != HitInfo::DamageType::Hit) co_return co_await Die();

    if (IsGroggy()) co_await EndAndStart(Groggy());
    co_await EndAndStart(IsSleep() ? Sleep() : DoNextAI());
}

Routine PlayerController::FallApart() {
    shakeCamera();
    bHitMotion_Die = true;
    for (auto& part : DestructionHideObjects)
        if (part) part->hide();
    ForceHitPower = 0;
    DestructionObject->show();
    for (auto* clip = DestructionObject->component<ClipPlayer>(); clip && clip->isPlaying();) {
        co_await nextFrame();
        if (!DestructionObject) break;
        clip = DestructionObject->component<ClipPlayer>();
    }
    co_await Die();
}

Routine PlayerController::DieInOwnWay() {
    shakeCamera();
    bHitMotion_Die = true;
    ForceHitPower = 0;
    if (animator) animator->play(DeathAnimName);
    co_await WaitForAnimState(DeathAnimName, 5);
    co_await WaitForAnimLength(0.9f, 5);
    co_await Die();
}

Routine PlayerController::Die() {
    PreDead();
    co_await WaitForAISeconds(1);
    SetDead();
    bHitMotion_Die = IsFallDown = false;
}

// Waits until the animation of the fall has begun.
Routine PlayerController::WaitForFall() {
    if (bNewCrush && animator && animator->isIn("Idle")) animator->crossFade("Crush01_Up", 0);
    co_await WaitForAnimState(bNewCrush ? "Crush01_Up" : "Crush01_Start", 5);
}

Routine PlayerController::StandUp() {
    if (animator) animator->play("Crush01_StandUp");
    co_await WaitForAnimState("Crush01_StandUp", noLimit);
    co_await WaitForAnimLength(0.9f, noLimit);
    IsFallDown = false;
}

Routine PlayerController::BeThrown(HitInfo info) {
    const bool wasHeld = IsAirHolding();
    if (wasHeld) {
        bJump = true;
        Status.ClearStatus(EffectType::AirHold);
    }
    beginFall(*this);
    if (animator) {
        animator->set(names::FlyDamage, true);
        animator->reset(names::Attack);
    }
    co_await WaitForFall();
    JumpPower = 7;
    ForceHitPower = wasHeld ? 1 : info.Power;
    if (!wasHeld) SetForceRotation(info.forceDirection, info.TargetPoint);
    HitPower = 0;
    ForcePushPower = {};
    bJump = true;
    if (bNewCrush) { // the animation of the rise ends when the unit is at its highest point
        const float frozen = std::max(0.0f, FreezeTime - battleTime());
        animSpeed = GetCurrentAnimatorStateInfo_Length() / (riseTime(JumpPower) + frozen);
    }
    while (JumpPower > 0 && bJump) co_await nextFrame();
    animSpeed = 1;
    co_await WaitForAnimState(bNewCrush ? "Crush01_Bounce" : "Crush01_Down", 5);
    if (bNewCrush) ForceHitPower = 0;
    co_await WaitForAnimLength(1, 5);
    ForceHitPower = 0;
    co_await WaitForAISeconds(0.5f);
    if (!IsDead()) co_await StandUp();
}

Routine PlayerController::BeKnockedDown(HitInfo info) {
    bHitMotion_Crush = true;
    beginFall(*this);
    if (animator) animator->set(names::FlyDamage, false);
    co_await WaitForFall();
    if (bNewCrush)
        animSpeed = GetCurrentAnimatorStateInfo_Length() / (std::max(0.0f, FreezeTime - battleTime()) + 0.3f);
    ForceHitPower = info.Power;
    HitPower = 0;
    ForcePushPower = {};
    SetForceRotation(info.forceDirection, info.TargetPoint);
    co_await WaitForAnimState(bNewCrush ? "Crush01_Bounce" : "Crush01_Down", 5);
    if (bNewCrush) ForceHitPower = 0;
    animSpeed = 1;
    co_await WaitForAnimLength(0.9f, 5);
    ForceHitPower = 0;
    if (IsDead()) co_return;
    co_await StandUp();
    bHitMotion_Crush = false;
}

Routine PlayerController::Flinch(HitInfo info) {
    bHitMotion_Hit = true;
    IsFallDown = false; // the hit may have interrupted a fall, before StandUp() could clear this flag
    HitPower = info.Power * 0.5f;
    if (info.Attacker && info.forceDirection != eForceDirection::Direction_Relative_Back) {
        SetPushPowerInfo(info);
        ForceHitPower = HitPower = 0;
    }
    if (animator) animator->trigger(names::Hit);
    co_await WaitForAnimState("Hit", noLimit);
    co_await WaitForAnimState("Idle", 5);
    bHitMotion_Hit = false;
}

// ---- Victory ----

Routine PlayerController::Victory(bool bHasNextStage) {
    if (!bHasNextStage && animator) animator->play("Victory01");
    const Quaternion wanted = Quaternion::looking(Vector3::right());
    for (;;) {
        transform().setRotation(mix(transform().rotation(), wanted, 0.1f));
        co_await physicsStep();
    }
}

} // namespace game
