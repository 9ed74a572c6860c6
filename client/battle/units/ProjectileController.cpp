/*
 * Flies a shot from its launch to its impact. SetTarget gives it a unit or a point, and each
 * physics step then aims, turns and moves it. A shot at a unit strikes through Touch, and a shot
 * without a target ends its way through HasArrived; both lead to Impact. Impact reports the strike
 * and then ends the shot, lets it pierce on, or has GoOn choose the next target. The end is only
 * marked in isDeaded, and the next step removes the shot.
 */
#include "client/battle/units/ProjectileController.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Number.h"
#include "engine/core/Steps.h"
#include "engine/motion/Collider.h"

namespace game {

// ---- The launch ----

void ProjectileController::SetTarget(HitInfo hit) {
    hitInfo = hit;
    hitInfo.Projectile = object();
    if (!hit.Victim) return;
    Target = hit.Victim->object();
    // A piercing shot never steers, so it needs no point to aim at.
    if (!PierceShot) TargetPosition = centreOf(*Target);
    if (!bForceDamageType) return;
    hitInfo.bForceDamageMotion = true;
    hitInfo.Type = ForceDamageType;
}
void ProjectileController::SetTarget(Vector3 point) {
    // In this mode Touch ignores all contacts, so the shot flies through units until it reaches
    // the point.
    bInstantMode = true;
    TargetPosition = point;
}
void ProjectileController::SetIndex(int index) {
    // An index without an entry leaves the direction as it is.
    if (index < 0 || index >= static_cast<int>(IndexRotation.size())) return;
    const Vector3 turn = IndexRotation[static_cast<size_t>(index)];
    transform().setLocalRotation(transform().localRotation() * Quaternion::euler(turn.x, turn.y, turn.z));
}
Object* ProjectileController::Shooter() const { return hitInfo.Attacker ? &hitInfo.Attacker->object() : nullptr; }
void ProjectileController::SetNotify(Object* handler) { HandleObject = handler; }

void ProjectileController::onCreated() { liveInSteps(object()); }
void ProjectileController::onStarted() {
    rotationSpeed = InitialRotationSpeed;
    // Steers() measures the first second of flight from here.
    startTime = battleTime();
    particleTerminator = object().component<ParticleTerminator>();
}

// ---- The flight ----

void ProjectileController::onPhysicsStep() {
    // A dead shot no longer moves or strikes. If it has a ParticleTerminator, that one ends the
    // object; otherwise the object is destroyed directly.
    if (isDeaded) {
        if (particleTerminator) particleTerminator->PlzDestroy();
        else object().destroy();
        return;
    }
    if (PierceShot || !Target) {
        if (HasArrived()) Impact();
    } else {
        TargetPosition = centreOf(*Target);
        // A shot whose shooter is gone cannot hit a unit, and would circle around its target for ever. So it gives up
        // the target and flies on.
        const PlayerController* unit = unitOf(Target.get());
        // A dead target is given up too. TargetPosition keeps its last centre, so the shot still
        // has a place to reach.
        if (!hitInfo.Attacker || (unit && unit->IsDead())) Target = nullptr;
    }
    Steer();
    Advance();
}

// A shot without a target turns only in the first second.
bool ProjectileController::Steers() const { return !PierceShot && (Target || battleTime() - startTime < 1); }

// Whether the shot has reached TargetPosition. A shot that can no longer turn has also arrived when it has flown past,
// since it would otherwise fly on for ever.
bool ProjectileController::HasArrived() const {
    const Vector3 to = TargetPosition - transform().position();
    const bool endsByItself = PierceShot || bDurationMode;
    // A negative product means that the point lies behind the shot. Piercing and timed shots are
    // exempt because Advance ends them.
    const bool isPast = !Steers() && dot(to, transform().forward()) < 0;
    return to.length() < 0.5f || (isPast && !endsByItself);
}

void ProjectileController::Steer() {
    // The quotient scales the gain to the length of the step. At a sixtieth of a second it is 1,
    // so an acceleration of 2 adds 0.01 per step.
    rotationSpeed += rotationAcceleration * 0.005f * stepLength() / 0.016666668f;
    const Vector3 to = TargetPosition - transform().position();
    // At such a short distance the direction to the point means little, so the shot keeps its own.
    if (!Steers() || to.length() <= 0.01f) return;
    // rotationSpeed is the part of the remaining turn made in this step. At 1 the shot faces the
    // point at once, and the clamp prevents turning too far.
    transform().setRotation(slerp(transform().rotation(), Quaternion::looking(to), clamp01(rotationSpeed)));
}

void ProjectileController::Advance() {
    transform().setPosition(transform().position() + transform().forward() * (Speed * stepLength()));
    // The gain depends on the present speed: 10 with an Acceleration of 2 and a step of 0.02
    // becomes 10.4. A shot with speed 0 never starts to move.
    Speed = std::min(MaxSpeed, Speed + Speed * stepLength() * Acceleration);
    if (bDurationMode && (Duration -= stepLength()) < 0) isDeaded = true;
    const Vector3 place = transform().position();
    // Measures from the origin of the world, not from the launch, and ignores height. At x = 20
    // and z = 25 the distance is about 32, so the shot ends.
    if (PierceShot && Vector3{place.x, 0, place.z}.length() > 30) isDeaded = true;
}

// ---- Contacts ----

ProjectileController::HitObjectInfo* ProjectileController::HitBefore(const Object* unit) {
    // The result points into hitList and is valid only until the next entry is added.
    auto found = std::ranges::find_if(hitList, [&](auto& hit) { return hit.go.get() == unit; });
    return found == hitList.end() ? nullptr : &*found;
}

bool ProjectileController::Accepts(Object& touched, const PlayerController* unit) {
    if (unit && unit->IsInvisible()) return false;
    // The attacker is used without a test, so Touch must check it before calling this.
    const PlayerController& attacker = *hitInfo.Attacker;
    HitObjectInfo* before = HitBefore(&touched);
    // Other shots strike only their own target. A timed shot also refuses units that it has struck
    // before and those with its shooter's tag.
    if (!PierceShot)
        return &touched == Target.get() && !(bDurationMode && (before || touched.tag() == attacker.object().tag()));
    if (touched.tag() != (HealMode ? attacker.MemberTag() : attacker.EnemyTag())) return false;
    if (!before) {
        hitList.push_back({touched, battleTime()});
        return true;
    }
    // A piercing shot can strike a unit again after the interval. With an interval of 0.5 and a
    // strike at 10.0, a contact at 10.3 is refused and one at 10.6 counts. Count grows only from
    // the second strike on.
    if (battleTime() < before->HitTime + PierceShotInterval || before->Count >= PierceShotMaxCount) return false;
    before->HitTime = battleTime();
    before->Count++;
    return true;
}

void ProjectileController::Touch(Collider& other) {
    Object& touched = other.ownerObject();
    PlayerController* unit = unitOf(&touched);
    // Accepts comes last because it records the strike of a piercing shot. A contact refused for
    // another reason must not be recorded.
    if (isDeaded || bInstantMode || !hitInfo.Attacker || !Accepts(touched, unit)) return;
    // Impact reads the struck object from Target, and a piercing shot may have touched another
    // one.
    Target = touched;
    if (bForceDamageType) hitInfo.Type = ForceDamageType;
    if (!HealMode) {
        hitInfo.Victim = unit;
        touched.send("OnHit", hitInfo, Receiver::Required);
    } else if (unit) Heal(*unit);
    Impact();
}

void ProjectileController::Heal(PlayerController& unit) {
    unit.OnHeal(hitInfo.Report(hitInfo.Damage, EffectType::None), !hitInfo.bNoDamageInfo);
    // The attacker is tested again because OnHeal has run in between.
    if (!hitInfo.Attacker) return;
    hitInfo.Victim = unit;
    // Lets the healer's PassiveScript give its status after a basic heal.
    hitInfo.Attacker->object().send("OnHealTarget", hitInfo);
}

// ---- The impact ----

void ProjectileController::Impact() {
    if (HandleObject) HandleObject->send("NotifyImpactProjectile", &object());
    // Timed and piercing shots live on. Advance ends them by time or distance, or GoOn does when
    // no target is left.
    if (!bDurationMode && !PierceShot) isDeaded = true;
    // A shot that only reached a point stops here: the handler knows of it, but there is no
    // particle and no report to the attacker.
    if (!Target) return;
    if (impactParticle) {
        const Transform& source = impactParticle->transform();
        // The template's own position serves as an offset along the world's axes. It does not turn
        // with the shot, but the rotation does.
        Object& effect = clone(*impactParticle, transform().position() + source.localPosition(),
                               source.localRotation() * transform().rotation());
        effect.send("SetTarget", Target.get());
    }
    hitInfo.Victim = unitOf(Target.get());
    if (bForceDamageType) hitInfo.Type = ForceDamageType;
    if (hitInfo.Attacker) hitInfo.Attacker->object().send("OnImpactProjectile", hitInfo);
    if (bDurationMode && !PierceShot) GoOn();
}

void ProjectileController::GoOn() {
    // The struck target is recorded first, so the search below cannot choose it again.
    hitList.push_back({Target, battleTime()});
    Target = nullptr;
    const bool isHero = hitInfo.Attacker && hitInfo.Attacker->object().tag() == names::Player;
    // Takes the first unit not struck yet, not the nearest. When all have been struck, the shot
    // ends.
    for (Object& next : objectsWithTag(isHero ? names::Monster : names::Player)) {
        if (HitBefore(&next) || !unitOf(&next)) continue;
        Target = next;
        return;
    }
    isDeaded = true;
}

REGISTER(ProjectileController, Component) {
    FIELDS(Speed, MaxSpeed, Acceleration, InitialRotationSpeed, rotationAcceleration, PierceShot, PierceShotInterval,
           PierceShotMaxCount, bDurationMode, Duration, HealMode, bForceDamageType, ForceDamageType, impactParticle,
           IndexRotation);
    // The two forms share one name and differ in the type of their argument, so each is registered
    // with its type.
    OVERLOAD(SetTarget, void, HitInfo);
    OVERLOAD(SetTarget, void, Vector3);
    OPERATIONS(SetIndex, SetNotify);
}

} // namespace game
