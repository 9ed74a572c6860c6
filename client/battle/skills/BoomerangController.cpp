#include "client/battle/skills/BoomerangController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/battle/Units.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Portable.h"
#include "engine/core/Steps.h"
#include "engine/motion/Collider.h"

namespace game {

static constexpr float swing = 0.3f; // how far the path bends to the side, as a share of TargetDistance

// The path is curved, so a boomerang thrown straight at the place would miss it. Thrown in this direction, it passes
// the place on its way out.
Vector3 BoomerangController::ThrowDirection(Vector3 from, Vector3 place) const {
    Vector3 to = place - from;
    to.y = 0;
    const float far = std::min(to.length() / TargetDistance, 1.0f);
    if (far == 0) return {};
    // At the angle a of onFrame(), the distance from the start is sin(a) * sqrt(1 + k * cos²(a)) * TargetDistance.
    // Here, the distance is known, so the equation is solved for sin²(a).
    constexpr float k = 4 * swing * swing;
    const float sinSquared = ((1 + k) - std::sqrt((1 + k) * (1 + k) - 4 * k * far * far)) / (2 * k);
    const float right = 2 * swing * std::sqrt(std::max(0.0f, 1 - sinSquared)); // metres aside for each metre ahead
    return Vector3{to.x - right * to.z, 0, to.z + right * to.x}.normalized();
}
void BoomerangController::AimAt(Vector3 place) {
    if (const Vector3 way = ThrowDirection(transform().position(), place); way.length() > 0)
        transform().setRotation(Quaternion::looking(way));
}

void BoomerangController::SetTarget(HitInfo hit) {
    hitInfo = hit;
    hitInfo.Projectile = object();
    if (hit.Victim) AimAt(hit.Victim->LandPosition());
    if (hit.Attacker) enemies = hit.Attacker->object().tag() == names::Player ? names::Monster : names::Player;
    if (!bForceDamageType) return;
    hitInfo.bForceDamageMotion = true;
    hitInfo.Type = ForceDamageType;
}

void BoomerangController::onCreated() { liveInSteps(object()); }
void BoomerangController::onStarted() {
    startPos = transform().position();
    particleTerminator = object().component<ParticleTerminator>();
}

void BoomerangController::onFrame() {
    if (isDeaded) {
        if (particleTerminator) particleTerminator->PlzDestroy();
        else object().destroy();
        return;
    }
    CurrentDist += Speed * frameTime();
    const float share = CurrentDist / TargetDistance, angle = share * std::numbers::pi_v<float>;
    const auto out = static_cast<float>(sine(angle)), right = static_cast<float>(sine(2 * angle)) * swing;
    const Vector3 ahead = transform().forward() * out;
    const Vector3 aside = transform().right() * right;
    transform().setPosition(startPos + (ahead + aside) * TargetDistance);
    if (share >= 1 || (bDurationMode && (Duration -= frameTime()) < 0)) isDeaded = true;
}

void BoomerangController::onContactEnter(Collider& other) {
    Object& touched = other.ownerObject();
    if (isDeaded || touched.tag() != enemies) return;
    hitInfo.Victim = unitOf(&touched); // so that the skill's statuses go to the touched unit, not to the target
    if (!HealMode) touched.send("OnHit", hitInfo, Receiver::Required);
    else if (hitInfo.Victim)
        touched.send("OnHeal", hitInfo.Report(hitInfo.Damage, EffectType::None), Receiver::Required);
}

REGISTER(BoomerangController, Component) {
    FIELDS(Speed, TargetDistance, HealMode, bDurationMode, Duration, bForceDamageType, ForceDamageType);
    OPERATIONS(SetTarget);
}

} // namespace game
