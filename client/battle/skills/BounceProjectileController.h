#pragma once

#include <vector>

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// A shot of chain skills. It moves over the ground from one unit of its list to the next, and hits or heals each.
class BounceProjectileController : public Component {
public:
    float Speed = 7, MaxSpeed = 15;
    float HitIncreaseSpeed = 0; // added to Speed by each hit
    float NextTargetDelay = 0;  // seconds that the shot stays at a unit
    int MaxHitCount = 2;        // number of hits after which the shot ends
    bool HealMode = false;
    bool bDurationMode = false; // the shot also ends after Duration seconds
    float Duration = 5;
    bool bForceDamageType = false;
    HitInfo::DamageType ForceDamageType = HitInfo::DamageType::FlyDamage;
    Ref<Object> impactParticle;

    using Units = std::vector<Ref<Object>>;
    void SetTargets(Object& owner, std::vector<HitInfo> hitInfos, Units targets); // one hit for each target

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    virtual void ProcessCollide(Object& unit); // called when the shot has reached the unit

protected:
    Object* currentTarget() const;
    HitInfo currentHitInfo() const;
    void Replace(std::vector<HitInfo> hitInfos, Units targets);
    void Strike(Object& unit);
    void TurnAway();
    bool TurnTo(const Object* unit); // returns false if the unit is null
    void Vanish();
    void Fly(); // moves the shot by one frame
    void CheckCollide();
    static Vector3 GroundOf(const Object& unit);
    Vector3 Ground() const; // the point below the shot
    bool IsOutside() const; // the shot has left the battle's ground
    virtual void OnTimeOver() {}

    Units targets;
    std::vector<HitInfo> hitInfos;
    int CurrentTargetIdx = 0;
    Ref<Object> owner;
    float waitTime = 0; // battle time until which the shot stays at a unit
    Vector3 lastDir;
    bool isDeaded = false;
    Ref<ParticleTerminator> particleTerminator;
};

} // namespace game
