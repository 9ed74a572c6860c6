/*
 * Each frame refreshes the target point, then derives either the position from the view direction
 * or the view direction from the position, and last turns the object along that direction.
 * RotationY and RotionX turn the stored view, so their effect lasts only while isFollowingTarget
 * is true; otherwise onFrame overwrites it.
 */
#include "client/presentation/TargetTransform.h"

#include "engine/core/Object.h"

namespace game {

void TargetTransform::RotationY(float degrees) { view = Quaternion::around(Vector3::up(), degrees) * view; }
void TargetTransform::RotationX(float degrees) { view = Quaternion::around({-1, 0, 0}, degrees) * view; }

void TargetTransform::onFrame() {
    if (targetObject) targetPosition = targetObject->transform().position();
    if (isFollowingTarget) {
        // With the target at (0, 0, 10), view (0, 0, 1) and distance 2, the goal is (0, 0, 8).
        const Vector3 goal = targetPosition - view * distance;
        transform().setPosition(smoothFollowIntensity < 1 ? mix(transform().position(), goal, smoothFollowIntensity)
                                                          : goal);
    } else {
        view = targetPosition - transform().position();
    }
    transform().setRotation(Quaternion::looking(view));
}

REGISTER(TargetTransform, Component) {
    FIELDS(targetObject, distance, isFollowingTarget, smoothFollowIntensity, view, targetPosition);
    OPERATIONS(SetTarget, SetTargetPosition, SetView, RotationY, RotationX, SetRotationX);
}

} // namespace game
