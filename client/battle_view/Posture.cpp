#include "client/battle_view/Posture.h"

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

// Undoes the turn of the last frame. Otherwise the turns would add up in models whose animation doesn't set the hips.
void Posture::onFrame() {
    if (std::exchange(isTurned, false)) transform().setLocalRotation(rest);
}

void Posture::TakeBlow(Vector3 from) {
    const Object* unit = object().parent();
    if (!unit) return;
    Vector3 way = unit->transform().position() - from;
    way.y = 0;
    axis = unit->transform().rotation().inverse() * cross(Vector3::up(), way.normalized());
    hitAt = gameTime();
}

// Returns how the last hit bends the model: back at once, then to and fro until it stands still.
Quaternion Posture::Recoil() const {
    const float passed = gameTime() - hitAt;
    if (hitAt < 0 || passed > 0.35f) return {};
    return Quaternion::around(axis, recoil * std::exp(-9 * passed) * std::cos(22 * passed));
}

// Lets the model follow the unit's direction smoothly. In a turn of more than 120 degrees, the player sees the model's
// face and not its back, even if that way is longer.
void Posture::FollowUnit(float direction, float angle) {
    constexpr float pace = 12; // rate per second at which the remaining angle shrinks
    float step = std::remainder(direction - std::exchange(lastDirection, direction), 360.0f);
    const float before = std::remainder(angle - step, 360.0f);
    if (std::abs(step) > 120 && before * angle < 0 && std::abs(before) + std::abs(angle) < 180)
        step -= std::copysign(360.0f, step);
    leftToTurn = (leftToTurn - step) * std::exp(-pace * frameTime());
}

static float heading(Vector3 way) { return std::atan2(way.x, way.z) * 57.29578f; }

void Posture::onLateFrame() {
    const PlayerController* unit = unitOf(object().parent());
    const Camera* camera = Camera::main();
    if (!unit || !camera || !livesInSteps(unit->object())) return;
    const float direction = heading(unit->transform().forward());
    const float angle = std::remainder(direction - heading(camera->transform().forward()), 360.0f);
    const bool isNew = side == 0;
    if (isNew) lastDirection = direction, leftToTurn = 0;
    FollowUnit(direction, angle);
    // At small angles, `side` stays the same, or the model would turn to and fro.
    if (isNew || std::abs(angle) > 15) side = angle < 0 ? -1 : 1;
    const auto* animator = unit->object().component<Animator>();
    const bool stands = !unit->IsDead() && !(animator && animator->flag("Move"));
    const bool strikes = unit->attackTarget && !unit->projectile && (unit->Attacking || unit->IsPlayingSkill());
    const float limit = !stands ? mostInMotion : strikes ? mostInStrike : most;
    const float goal = side * std::clamp(wanted - side * angle, 0.0f, limit);
    turn = isNew ? goal : goal + (turn - goal) * std::exp(-9 * frameTime());
    if (!isTurned) rest = transform().localRotation();
    isTurned = true;
    transform().setLocalRotation(Recoil() * Quaternion::around(Vector3::up(), turn + leftToTurn) * rest);
}

REGISTER(Posture, Component) { FIELDS(wanted, most, mostInMotion, mostInStrike, recoil); }

} // namespace game
