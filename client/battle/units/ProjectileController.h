#pragma once

#include <vector>

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// A flying shot. The shooter sends it the message "SetTarget" with the hit that it carries, or with a point, and then
// "SetIndex" and "SetNotify" if needed. The shot ends with its first hit, unless it pierces (PierceShot) or goes on to
// the next unit for some time (bDurationMode).
class ProjectileController : public Component {
public:
    struct HitObjectInfo {
        Ref<Object> go;
        float HitTime = 0; // battle time of the last hit
        int Count = 1;
    };

    float Speed = 7, MaxSpeed = 15;
    float Acceleration = 0.1f; // share by which the speed grows per second
    // In each physics step, the shot turns towards its target by a share of the remaining angle. This share begins with
    // InitialRotationSpeed, and rotationAcceleration makes it grow.
    float InitialRotationSpeed = 0, rotationAcceleration = 1;
    bool PierceShot = false;
    float PierceShotInterval = 1; // seconds until the same unit is hit again
    int PierceShotMaxCount = 4; // maximum hits per unit
    bool bDurationMode = false;
    float Duration = 5;
    bool HealMode = false;
    bool bForceDamageType = false;
    HitInfo::DamageType ForceDamageType = HitInfo::DamageType::FlyDamage;
    Ref<Object> impactParticle;
    std::vector<Vector3> IndexRotation; // degrees by which each shot of a volley is turned

    void SetTarget(HitInfo hit);
    void SetTarget(Vector3 point);
    void SetIndex(int index);
    void SetNotify(Object* handler); // `handler` gets "NotifyImpactProjectile" when the shot arrives
    Object* Shooter() const;
    Object* Aim() const { return Target.get(); } // whom the shot follows; null: it flies to a point

    void onCreated() override;
    void onStarted() override;
    void onPhysicsStep() override;
    void onContactEnter(Collider& other) override { Touch(other); }
    void onContactStay(Collider& other) override { Touch(other); }

private:
    bool Steers() const;
    bool HasArrived() const;
    void Steer();
    void Advance();
    void Touch(Collider& other);
    bool Accepts(Object& touched, const PlayerController* unit);
    void Heal(PlayerController& unit);
    void Impact();
    void GoOn(); // aims at the next unit
    HitObjectInfo* HitBefore(const Object* unit);

    HitInfo hitInfo;
    Ref<Object> Target;
    Vector3 TargetPosition;
    bool bInstantMode = false; // flies to a point and hits nobody on the way
    Ref<Object> HandleObject;
    std::vector<HitObjectInfo> hitList;
    float rotationSpeed = 0;
    float startTime = 0;
    bool isDeaded = false;
    Ref<ParticleTerminator> particleTerminator;
};

} // namespace game
