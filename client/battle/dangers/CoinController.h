#pragma once

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/core/Component.h"

namespace engine {
class CapsuleCollider;
class SoundClip;
} // namespace engine

namespace game {

// A coin that flies out of the golden cat, lies on the ground for a while and sinks away. A tap makes it stay longer.
class CoinController : public Component {
public:
    MEMBER_ENUM(SAniSequece, UPDOWNWARD, STAY); // UPDOWNWARD: in the air. STAY: on the ground

    // Filled by the template.
    float lifeTime = 3; // seconds on the ground
    float deadTime = 1; // seconds at the end of lifeTime in which the coin sinks
    Ref<SoundClip> sound_create, sound_bounce, sound_bounce_picked;
    float verticalUpDownward_Velocity = 7.5f;
    // Metres per second squared, downwards. The default would make coins rise; their template sets 12.8.
    float verticalUpDownward_Gravity = -12.8f;
    float verticalUpDownward_TimeScale = 1;
    Vector3 move_dir = Vector3::forward();
    float move_units = 1; // metres per second

    bool picked = false;
    SAniSequece currentSequence = SAniSequece::UPDOWNWARD;

    void Picked();
    void CheckPicked(); // picks all coins under the pointer, while the player presses there
    void AddForce(Vector3 v);

    void onStarted() override;
    void onFrame() override;

private:
    void UpdateVerticalUpDownward();
    void UpdateMove();
    void Lie();
    float GroundLevel() const;

    static constexpr float valueScale = 0.0033f;
    Vector3 force; // movement per frame after the landing, in metres
    float gravity = 0.00396f;
    float rotationSpeed = 17; // degrees per frame
    float rotateValue = 0; // the coin's present angle in degrees
    float current_time = 0; // seconds since the throw
    float lapsedFrameFixed = 0; // seconds on the ground
    Ref<CapsuleCollider> capsuleCollider;
    Random chance{id()};
};

} // namespace game
