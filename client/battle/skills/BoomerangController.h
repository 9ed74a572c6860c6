#pragma once

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// A boomerang that flies ahead and back. An enemy can be hit twice: on the way out, and on the way back.
class BoomerangController : public Component {
public:
    float Speed = 7;
    float TargetDistance = 5; // metres ahead at which the boomerang turns back
    bool HealMode = false; // the boomerang heals enemies (not allies) instead of hurting them
    bool bDurationMode = false; // the flight also ends after Duration seconds
    float Duration = 5;
    bool bForceDamageType = false;
    HitInfo::DamageType ForceDamageType = HitInfo::DamageType::FlyDamage;

    void SetTarget(HitInfo hit);
    Vector3 ThrowDirection(Vector3 from, Vector3 place) const; // the direction of a throw that passes this place

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void onContactEnter(Collider& other) override;

private:
    void AimAt(Vector3 place);

    float CurrentDist = 0; // progress of the flight, from 0 to TargetDistance
    Vector3 startPos;
    HitInfo hitInfo;
    Name enemies;
    bool isDeaded = false;
    Ref<ParticleTerminator> particleTerminator;
};

} // namespace game
