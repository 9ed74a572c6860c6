/*
 * Keeps the angles itself and sets the local rotation from them each frame, replacing the rotation
 * the object had.
 */
#include "client/presentation/parts/RotationRandom.h"

#include <cmath>

#include "client/presentation/Jitter.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void RotationRandom::onStarted() {
    Random random{id()};
    rot = jitter(random, {180, 180, 180});
}

void RotationRandom::onFrame() {
    rot += Vector3{speedX, speedY, speedZ} * frameTime();
    // Keeps the angles small, so that they lose no precision over time: 370 becomes 10.
    rot = {std::fmod(rot.x, 360.0f), std::fmod(rot.y, 360.0f), std::fmod(rot.z, 360.0f)};
    transform().setLocalRotation(Quaternion::euler(rot));
}

REGISTER(RotationRandom, Component) { FIELDS(speedX, speedY, speedZ); }

} // namespace game
