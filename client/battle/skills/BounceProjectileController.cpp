/*
 * Steers a shot along a list of units and strikes each one it reaches. SetTargets() fills two
 * parallel lists, units and hits, and CurrentTargetIdx points into both. In each frame, onFrame()
 * aims at the current unit and Fly() moves the shot. CheckCollide() then calls ProcessCollide()
 * when the unit is near enough, and Strike() advances the index. Once isDeaded is set, the shot no
 * longer strikes, and onFrame() calls Vanish() until the object is gone.
 */
#include "client/battle/skills/BounceProjectileController.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Steps.h"
#include "engine/motion/SphereCollider.h"

namespace game {

// ---- The targets ----

void BounceProjectileController::SetTargets(Object& from, std::vector<HitInfo> hits, Units units) {
    owner = from;
    Replace(std::move(hits), std::move(units));
}

// Starts a new list at its first entry. Entry i of `hits` belongs to entry i of `units`, so both
// must have the same order. Speed, Duration and the waiting time carry over from the old list.
void BounceProjectileController::Replace(std::vector<HitInfo> hits, Units units) {
    targets = std::move(units);
    hitInfos = std::move(hits);
    CurrentTargetIdx = 0;
    for (HitInfo& hit : hitInfos) {
        hit.Projectile = object();
        if (!bForceDamageType) continue;
        hit.bForceDamageMotion = true;
        hit.Type = ForceDamageType;
    }
}

// Returns null once the index has passed the end of the list, which the other methods take as "no
// unit left".
Object* BounceProjectileController::currentTarget() const {
    const auto index = static_cast<size_t>(CurrentTargetIdx);
    return index < targets.size() ? targets[index].get() : nullptr;
}
HitInfo BounceProjectileController::currentHitInfo() const {
    const auto index = static_cast<size_t>(CurrentTargetIdx);
    return index < hitInfos.size() ? hitInfos[index] : HitInfo();
}

// ---- The movement ----

Vector3 BounceProjectileController::GroundOf(const Object& unit) {
    const PlayerController* controller = unitOf(&unit);
    return controller ? controller->LandPosition() : unit.transform().position();
}
Vector3 BounceProjectileController::Ground() const {
    const Vector3 place = transform().position();
    return {place.x, 0, place.z};
}
// Measures from the world's origin, height included. Without a battle, the answer is false.
bool BounceProjectileController::IsOutside() const {
    const Battle* battle = Battle::Current();
    return battle && transform().position().length() > battle->GroundSize;
}

void BounceProjectileController::onCreated() { liveInSteps(object()); }
void BounceProjectileController::onStarted() {
    lastDir = transform().forward();
    particleTerminator = object().component<ParticleTerminator>();
}

bool BounceProjectileController::TurnTo(const Object* unit) {
    if (!unit) return false;
    lastDir = (GroundOf(*unit) - Ground()).normalized();
    // A shot exactly at the unit's place has no direction to it, and a zero lastDir would stop it.
    if (lastDir == Vector3()) lastDir = transform().forward();
    return true;
}

void BounceProjectileController::onFrame() {
    if (isDeaded) Vanish();
    // During the pause after a hit, Fly() isn't reached, so Duration doesn't run down either.
    if (waitTime > battleTime()) return;
    // With no unit left, lastDir stays as it was and the shot flies straight on until it leaves
    // the ground.
    if (!isDeaded && !TurnTo(currentTarget())) isDeaded = IsOutside();
    Fly();
}

void BounceProjectileController::Vanish() {
    if (particleTerminator) particleTerminator->PlzDestroy();
    else object().destroy();
}

// Moves the shot by one frame, even after it has ended: it drifts on while its effect fades.
void BounceProjectileController::Fly() {
    transform().setPosition(transform().position() + lastDir * (Speed * frameTime()));
    if (isDeaded) return;
    CheckCollide();
    if (!bDurationMode || (Duration -= frameTime()) >= 0) return;
    isDeaded = true;
    OnTimeOver();
}

void BounceProjectileController::CheckCollide() {
    if (Object* unit = currentTarget()) {
        auto* sphere = object().component<SphereCollider>();
        // The shot's own sphere sets the reach. Without a sphere, the two points must coincide.
        if (distance(GroundOf(*unit), Ground()) <= (sphere ? sphere->shape().radius : 0)) ProcessCollide(*unit);
        return;
    }
    const Battle* battle = Battle::Current();
    // This limit also ends shots that IsOutside() doesn't stop: without a battle, that is 10
    // metres from the origin.
    if (transform().position().length() > (battle ? 2 * battle->GroundSize : 10)) isDeaded = true;
}

// ---- The hits ----

void BounceProjectileController::Strike(Object& unit) {
    if (impactParticle) clone(*impactParticle, unit.transform().position(), unit.transform().rotation());
    const HitInfo hit = currentHitInfo();
    if (!HealMode) {
        unit.send("OnHit", hit);
    } else if (PlayerController* healed = unitOf(&unit)) {
        unit.send("OnHeal", hit.Report(hit.Damage, EffectType::None));
        if (owner) owner->send("OnAllyHeal", healed);
    }
    // The index moves on only after currentHitInfo() has been read, and from here currentTarget()
    // is the next unit.
    CurrentTargetIdx++;
    Speed = std::min(MaxSpeed, Speed + HitIncreaseSpeed);
    if (NextTargetDelay > 0) waitTime = battleTime() + NextTargetDelay;
}

void BounceProjectileController::TurnAway() {
    // The turn starts from the way the object faces, which TurnTo() doesn't change, and not from
    // lastDir.
    transform().turn(Vector3::up(), UtilFunctions::GetRand() < 0.5f ? -45.0f : 45.0f);
    lastDir = transform().forward();
}

void BounceProjectileController::ProcessCollide(Object& unit) {
    if (isDeaded || &unit != currentTarget()) return;
    Strike(unit);
    if (currentTarget()) return;
    TurnAway();
    // Reached only when the list is used up. With MaxHitCount 2, a list of two units ends the shot
    // here, while after a list of one it flies on to the edge of the ground.
    if (MaxHitCount == CurrentTargetIdx) isDeaded = true;
}

REGISTER(BounceProjectileController, Component) {
    FIELDS(Speed, MaxSpeed, HitIncreaseSpeed, NextTargetDelay, MaxHitCount, HealMode, bDurationMode, Duration,
           bForceDamageType, ForceDamageType, impactParticle);
}

} // namespace game
