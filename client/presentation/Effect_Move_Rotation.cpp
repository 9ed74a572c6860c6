/*
 * Sets an object's rotation from the game clock and moves it by a step that can change in each
 * frame.
 */
#include "client/presentation/Effect_Move_Rotation.h"

#include <cmath>

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void Effect_Move_Rotation::onFrame() {
    const Vector3 axis = rotationAxisDown ? -Vector3::up() : Vector3::forward();
    // Reduced to one turn before it becomes a float, which would lose precision as the game time
    // grows.
    const auto angle = static_cast<float>(std::fmod(gameTime() * speed, 360));
    transform().setLocalRotation(Quaternion::around(axis, angle));
    moveForce += accelaration;
    transform().setPosition(transform().position() + moveForce);
}

REGISTER(Effect_Move_Rotation, Component) { FIELDS(speed, accelaration, moveForce, rotationAxisDown); }

} // namespace game
