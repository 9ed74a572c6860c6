#include "client/battle/BoomerangController.h"

#include <numbers>

#include "client/battle/Units.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Portable.h"
#include "engine/core/Steps.h"
#include "engine/motion/Collider.h"

namespace game {

void BoomerangController::SetTarget(HitInfo hit) {
    hitInfo = hit;
    hitInfo.Projectile = object();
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
    const auto out = static_cast<float>(sine(angle)), right = static_cast<float>(sine(2 * angle)) * 0.3f;
    const Vector3 ahead = transform().forward() * out;
    const Vector3 aside = transform().right() * right; // left on its way back
    transform().setPosition(startPos + (ahead + aside) * TargetDistance);
    if (share >= 1 || (bDurationMode && (Duration -= frameTime()) < 0)) isDeaded = true;
}

void BoomerangController::onContactEnter(Collider& other) {
    Object& touched = other.ownerObject();
    if (isDeaded || touched.tag() != enemies) return;
    hitInfo.Victim = unitOf(&touched); // its statuses are for this one, not for the target of the throw
    if (!HealMode) touched.send("OnHit", hitInfo, Receiver::Required);
    else if (hitInfo.Victim)
        touched.send("OnHeal", hitInfo.Report(hitInfo.Damage, EffectType::None), Receiver::Required);
}

REGISTER(BoomerangController, Component) {
    FIELDS(Speed, TargetDistance, HealMode, bDurationMode, Duration, bForceDamageType, ForceDamageType);
    OPERATIONS(SetTarget);
}

} // namespace game
