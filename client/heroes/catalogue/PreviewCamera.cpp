/*
 * Turns a camera towards its target in each frame and fits the field of view to the target's
 * collider. Dragging moves the camera around the target at a constant distance.
 */
#include "client/heroes/catalogue/PreviewCamera.h"

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Collider.h"

namespace game {

static const Collider* bodyOf(const Ref<Object>& target) { return target ? target->component<Collider>() : nullptr; }

void PreviewCamera::onCreated() {
    cam = object().component<Camera>();
    if (cam) initialFov = cam->fieldOfView;
}

void PreviewCamera::SetTarget(Object& newTarget) {
    target = newTarget;
    Fit();
}

// Makes the field of view wider for large models, so that they fit into the picture.
void PreviewCamera::Fit() {
    const Collider* body = bodyOf(target);
    // Half the diagonal of the bounds is the factor: a size of 2, 4, 4 gives 3. Starting from
    // initialFov keeps the repeated calls from adding up.
    if (body && cam) cam->fieldOfView = initialFov * (body->bounds().size() / 2).length();
}

Vector3 PreviewCamera::GetTargetPosition() const {
    if (const Collider* body = bodyOf(target)) return body->bounds().centre();
    return target ? target->transform().position() : Vector3();
}

void PreviewCamera::DragRotation(Vector2 rot) {
    if (!target) return;
    const Vector3 centre = GetTargetPosition();
    const float distance = (centre - transform().position()).length();
    transform().turn(Vector3::up(), rot.x);
    // The camera has turned already, so stepping back from the centre along its new direction
    // completes the orbit.
    transform().setPosition(centre - transform().forward() * distance);
}

void PreviewCamera::onFrame() {
    if (!target) return;
    transform().setRotation(Quaternion::looking(GetTargetPosition() - transform().position()));
    Fit();
}

REGISTER(PreviewCamera, Component) {
    FIELDS(cam, target, initialFov);
    OPERATIONS(DragRotation);
}

} // namespace game
