#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Keeps its object at a distance behind a point, looking at it.
class TargetTransform final : public Component {
public:
    Ref<Object> targetObject; // followed; null: the point stays
    float distance = 2;
    bool isFollowingTarget = true; // otherwise it stays where it is and only turns
    float smoothFollowIntensity = 0.5f; // share of the way in each frame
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
