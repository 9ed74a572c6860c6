#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/core/Component.h"

namespace game {

// Moves, turns or scales `target` between two values. When the component's object is hidden, `target` gets its old
// transform back.
class TransformAnimation final : public Component {
public:
    MEMBER_ENUM(AnimationType, Position, Scale, Rotation);
    MEMBER_ENUM(AnimationWrap, Once, Loop);
    AnimationType animationType = AnimationType::Position;
    AnimationWrap animationWrap = AnimationWrap::Loop;
    Vector3 start, end;
    bool enableJitter = false;
    Vector3 startJitter, endJitter; // maximum that is added or subtracted at random
    float startDelay = 0, durationTime = 0.5f; // seconds; the delay comes before each pass
    float accelaration = 0.5f; // below 1, the motion begins fast; above 1, slowly
    bool isLocal = true; // relative to the transform that the object had when it was shown
    Ref<Object> target; // null: the object of this component

    static Vector3 Vec3Mul(Vector3 a, Vector3 b) { return a * b; }

    void onEnabled() override;
    void onFrame() override;
    void onDisabled() override;

private:
    void Apply(Vector3 value);

    Vector3 initalPosition, initalScale;
    Quaternion initalRotation;
    Vector3 startN, endN;
    double startTime = 0;
    Random random{id()};
};

} // namespace game
