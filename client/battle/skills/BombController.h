#pragma once

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace engine {
class SoundClip;
}

namespace game {

// A thrown bomb. It flies in an arc, bounces, comes to rest, and explodes LifeTime seconds later. Skills send it the
// same messages as a ProjectileController.
class BombController : public Component {
public:
    // What an instant bomb hits. NONE: only its target. INSTANT_NOT_HEIGHT: everybody within attackRange, whatever the
    // height.
    MEMBER_ENUM(eBombCondition, NONE, INSTANT_NOT_HEIGHT);

    float centerOffset = 0.5f; // height of the bomb's centre when it lies on the ground
    float LifeTime = 2; // seconds between coming to rest and exploding
    float attackRange = 2;
    float Gravity = 9.8f;
    float t = 1; // seconds of the flight to the target
    bool InstantBomb = false; // explodes as soon as it touches the ground or its target
    eBombCondition condition{};
    Ref<Object> explosion, areaMarker; // templates
    Ref<SoundClip> BounceSound;

    void SetTarget(HitInfo hit);
    void SetTarget(Vector3 point); // the bomb hurts nobody; the skill acts where the bomb explodes
    void SetTarget(const HitInfo& hit, Vector3 point);
    void SetNotify(Object* handler); // this object gets "NotifyImpactProjectile" when the bomb explodes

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
    struct Reach {
        bool isTargetOnly = false; // false: everybody around the bomb
        bool countsHeight = false; // units high above the bomb are out of its reach
    };
    void Explosion(Reach reach);
    void Blast(bool countsHeight);

    HitInfo hitInfo;
    Name side; // tag of the thrower, who may be gone when the bomb explodes
    bool noTarget = false;
    Vector3 velocity;
    float StartHitTime = 0; // battle time at which the bomb came to rest
    Vector3 initialScale{1, 1, 1};
    Ref<Object> marker, notifyHandler;
};

} // namespace game
