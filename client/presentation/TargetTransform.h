#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Keeps its object at a distance from a point and turned towards it, like a camera.
class TargetTransform final : public Component {
public:
    Ref<Object> targetObject; // the point follows this object; null: the point stays at targetPosition
    float distance = 2;
    bool isFollowingTarget = true; // false: the object stays where it is and only turns
    float smoothFollowIntensity = 0.5f; // share of the remaining distance per frame
    Vector3 view{0, 0, 1};
    Vector3 targetPosition;

    void SetTarget(Object* target) { targetObject = target; }
    void SetTargetPosition(Vector3 point) { targetPosition = point; }
    void SetView(Vector3 direction) { view = direction.normalized(); }
    void RotationY(float degrees);
    void RotationX(float degrees);
    void SetRotationX(float) {}

    void onFrame() override;
};

} // namespace game
