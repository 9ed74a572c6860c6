#include "client/battle_view/LightOfLife.h"

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

void LightOfLife::SetTarget(Object* to) {
    Target = to;
    if (const auto* body = to ? to->component<CapsuleCollider>() : nullptr) TargetCenter = body->centre;
}

// Ends the flight at the target's collider. The target may be a bone, while the collider belongs to its unit.
void LightOfLife::onContactEnter(Collider& other) {
    if (Target && Target->isBelow(other.ownerObject())) isDeaded = true;
}

void LightOfLife::onPhysicsStep() {
    if (isDeaded) {
        if (auto* life = object().component<ParticleTerminator>()) life->PlzDestroy();
        else object().destroy();
        return;
    }
    if (Target) TargetPosition = Target->transform().position() + TargetCenter;
    else if (distance(transform().position(), TargetPosition) < 0.5f) isDeaded = true;
    rotationSpeed += rotationAcceleration * 0.005f;
    const Quaternion aim = Quaternion::looking(TargetPosition - transform().position());
    transform().setRotation(slerp(transform().rotation(), aim, rotationSpeed));
    transform().setPosition(transform().position() + transform().forward() * (Speed * stepLength()));
    Speed += Speed * stepLength() * Acceleration;
}

REGISTER(LightOfLife, Component) {
    FIELDS(Speed, Acceleration, InitialRotationSpeed, rotationAcceleration);
    OPERATIONS(SetTarget, Impact);
}

} // namespace game
