#pragma once

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace engine {
class SoundClip;
}

namespace game {

// A thrown bomb. It flies in an arc, bounces, comes to rest, burns down and hurts the enemies around it. It gets the same
// messages as a ProjectileController.
class BombController : public Component {
public:
    // How an instant bomb explodes: at its target alone, or around it, whatever the heights.
    MEMBER_ENUM(eBombCondition, NONE, INSTANT_NOT_HEIGHT);

    float centerOffset = 0.5f; // height of its centre when it lies on the ground
    float LifeTime = 2; // seconds from its rest to the explosion
    float attackRange = 2;
    float Gravity = 9.8f;
    float t = 1; // seconds of the flight to the target
    bool InstantBomb = false; // explodes on the ground or at its target
    eBombCondition condition{};
    Ref<Object> explosion, areaMarker; // templates
    Ref<SoundClip> BounceSound;

    void SetTarget(HitInfo hit);
    void SetTarget(Vector3 point); // hurts no unit
    void SetTarget(const HitInfo& hit, Vector3 point);
    void SetNotify(Object* handler); // gets "NotifyImpactProjectile"

    void onCreated() override;
    void onStarted() override;
    void onPhysicsStep() override;
    void onContactEnter(Collider& other) override;

private:
    void Carry(const HitInfo& hit);
    void Throw(Vector3 to);
    void Fly();
    void Rest();
    void Burn();
    void Glow(Color color) const;
    void BounceOff(PlayerController& unit);
    void ExplodeAtOnce();
    void Explosion(bool OnlyTarget, bool bheight);
    void Blast(bool bheight);

    HitInfo hitInfo;
    Name side; // of the thrower, who may be gone when it explodes
    bool noTarget = false;
    Vector3 velocity;
    float StartHitTime = 0; // game time at which it came to rest
    Vector3 initialScale{1, 1, 1};
    Ref<Object> marker, notifyHandler;
};

} // namespace game
