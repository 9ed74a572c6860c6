#include "client/presentation/parts/FlyCam.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace game {

void FlyCam::onStarted() { Input::lockPointer(true); }
void FlyCam::onDisabled() { Input::lockPointer(false); }

static float axis(Key up, Key otherUp, Key down, Key otherDown) {
    return static_cast<float>((Input::isDown(up) || Input::isDown(otherUp)) -
                              (Input::isDown(down) || Input::isDown(otherDown)));
}

void FlyCam::onFrame() {
    if (!Input::pointerIsDown()) return;
    constexpr float perPixel = 0.05f;
    const Vector2 turned = Input::pointerMoved() * (perPixel * cameraSensitivity * frameTime());
    rotationX += turned.x;
    rotationY = std::clamp(rotationY + turned.y, -90.0f, 90.0f);
    transform().setLocalRotation(Quaternion::around(Vector3::up(), rotationX) *
                                 Quaternion::around({-1, 0, 0}, rotationY));

    float speed = normalMoveSpeed;
    if (Input::isDown(Key::Shift)) speed *= fastMoveFactor;
    else if (Input::isDown(Key::Control)) speed *= slowMoveFactor;
    const float climb = static_cast<float>(Input::isDown(Key::Q) - Input::isDown(Key::E)) * climbSpeed;
    const Vector3 way = transform().forward() * (speed * axis(Key::W, Key::Up, Key::S, Key::Down)) +
                        transform().right() * (speed * axis(Key::D, Key::Right, Key::A, Key::Left)) +
                        transform().up() * climb;
    transform().setPosition(transform().position() + way * frameTime());
    if (Input::wentDown(Key::End)) Input::lockPointer(!Input::isPointerLocked());
}

REGISTER(FlyCam, Component) { FIELDS(cameraSensitivity, normalMoveSpeed, climbSpeed, fastMoveFactor, slowMoveFactor); }

} // namespace game
