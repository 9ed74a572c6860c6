#include "client/battle_view/FaceCamera.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Units.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Steps.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"

namespace game {

// The animation fades from the pose that it finds, which must be its own.
void FaceCamera::onPhysicsStep() {
    if (std::exchange(isTurned, false)) transform().setLocalRotation(rest);
}

static float heading(Vector3 way) { return std::atan2(way.x, way.z) * 57.29578f; }

void FaceCamera::onLateFrame() {
    const PlayerController* unit = unitOf(object().parent());
    const Camera* camera = Camera::main();
    if (!unit || !camera || !livesInSteps(unit->object())) return;
    const float angle =
        std::remainder(heading(unit->transform().forward()) - heading(camera->transform().forward()), 360.0f);
    if (side == 0 || std::abs(angle) > 15) side = angle < 0 ? -1 : 1; // no turning to and fro
    const auto* animator = unit->object().component<Animator>();
    const bool stands = !unit->IsDead() && !(animator && animator->flag("Move"));
    const float goal = side * std::clamp(wanted - side * angle, 0.0f, stands ? most : mostInMotion);
    turn += (goal - turn) * (1 - std::exp(-9 * frameTime()));
    if (!isTurned) rest = transform().localRotation();
    isTurned = true;
    transform().setLocalRotation(Quaternion::around(Vector3::up(), turn) * rest);
}

REGISTER(FaceCamera, Component) { FIELDS(wanted, most, mostInMotion); }

} // namespace game
