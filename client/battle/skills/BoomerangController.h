#pragma once

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// Flies out ahead and comes back, and hits each enemy on its way, each time it passes. It gets the same messages as a
// ProjectileController.
class BoomerangController : public Component {
public:
    float Speed = 7;
    float TargetDistance = 5; // where it turns back
    bool HealMode = false;
    bool bDurationMode = false; // also ends after Duration
    float Duration = 5;
    bool bForceDamageType = false;
    HitInfo::DamageType ForceDamageType = HitInfo::DamageType::FlyDamage;

    void SetTarget(HitInfo hit);
    Vector3 WayTo(Vector3 from, Vector3 place) const; // ahead, thrown so that it passes this place

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void onContactEnter(Collider& other) override;

private:
    void AimAt(Vector3 place);

    float CurrentDist = 0; // on its way, from 0 to TargetDistance
    Vector3 startPos;
    HitInfo hitInfo;
    Name enemies;
    bool isDeaded = false;
    Ref<ParticleTerminator> particleTerminator;
};

} // namespace game
