/*
 * Circles the camera around the world's origin while a finger moves or the pointer is held down.
 * Drags add to two angles, from which the position is computed.
 */
#include "client/presentation/parts/TargetCam.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/input/Input.h"

namespace game {

void TargetCam::onStarted() { initialPos = transform().position(); }

void TargetCam::onFrame() {
    const auto& touches = Input::touches();
    const bool isTouched = !touches.empty() && touches[0].finger != Touch::Mouse;
    if (isTouched ? touches[0].phase != TouchPhase::Moved : !Input::pointerIsDown()) return;
    constexpr float axis = 0.05f; // degrees per pixel of the mouse, at a sensitivity of 1
    const Vector2 moved = isTouched ? touches[0].moved : Input::pointerMoved() * (axis * cameraSensitivity);
    rotationX += moved.x;
    // Limits the tilt to 70 degrees, so the camera cannot swing over the pole.
    rotationY = std::clamp(rotationY + moved.y, -70.0f, 0.0f);
    // Turns the initial position, not the current one, so rounding errors don't add up.
    transform().setPosition(Quaternion::around(Vector3::up(), rotationX) *
                            (Quaternion::around({-1, 0, 0}, rotationY) * initialPos));
    transform().setRotation(Quaternion::looking(-transform().position()));
}

REGISTER(TargetCam, Component) { FIELDS(cameraSensitivity); }

} // namespace game
