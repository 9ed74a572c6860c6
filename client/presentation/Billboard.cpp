#include "client/presentation/Billboard.h"

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

void Billboard::onStarted() {
    if (!IgnoreInitialRotation) originalRotation = transform().rotation();
    originalPosition = transform().position();
}

void Billboard::onFrame() {
    const Camera* camera = Camera::main();
    if (!camera) return;
    const Vector3 eye = camera->transform().position();
    Vector3 towards = eye - transform().position();
    if (IgnoreAxisY) towards.y = 0;
    if (towards.length() > 0.001f) {
        Quaternion turn = Quaternion::looking(towards);
        if (!IgnoreInitialRotation) turn = turn * originalRotation;
        if (bReverse) turn = turn * Quaternion::around(Vector3::up(), -180);
        transform().setRotation(turn);
    }
    if (offset != 0) transform().setPosition(originalPosition + (eye - originalPosition).normalized() * offset);
}

REGISTER(Billboard, Component) { FIELDS(IgnoreAxisY, IgnoreInitialRotation, bReverse, offset); }

} // namespace game
