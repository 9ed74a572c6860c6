#pragma once

#include <vector>

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// Runs over the ground from one unit of its list to the next, and hits or heals each. Chain skills make it.
class BounceProjectileController : public Component {
public:
    float Speed = 7, MaxSpeed = 15;
    float HitIncreaseSpeed = 0; // added by each hit
    float NextTargetDelay = 0;  // seconds that it stays at a unit
    int MaxHitCount = 2;        // it ends with this hit
    bool HealMode = false;
    bool bDurationMode = false; // also ends after Duration
    float Duration = 5;
    bool bForceDamageType = false;
    HitInfo::DamageType ForceDamageType = HitInfo::DamageType::FlyDamage;
    Ref<Object> impactParticle;

    using Units = std::vector<Ref<Object>>;
    void SetTargets(Object& owner, std::vector<HitInfo> hitInfos, Units targets); // a hit for each target

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    virtual void ProcessCollide(Object& unit); // it has reached the unit

protected:
    Object* currentTarget() const;
    HitInfo currentHitInfo() const;
    void Replace(std::vector<HitInfo> hitInfos, Units targets);
    void Strike(Object& unit);
    void TurnAway();
    bool TurnTo(const Object* unit); // whether there is one
    void Vanish();
    void Fly(); // a part of its way
    void CheckCollide();
    static Vector3 GroundOf(const Object& unit);
    Vector3 Ground() const; // below it
    bool IsOutside() const; // of the battle's ground
    virtual void OnTimeOver() {}

    Units targets;
    std::vector<HitInfo> hitInfos;
    int CurrentTargetIdx = 0;
    Ref<Object> owner;
    float waitTime = 0; // game time until which it stays
    Vector3 lastDir;
    bool isDeaded = false;
    Ref<ParticleTerminator> particleTerminator;
};

} // namespace game
