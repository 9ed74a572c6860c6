#include "client/battle/dangers/CoinController.h"

#include <algorithm>
#include <cmath>

#include "client/presentation/SoundManager.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/input/Input.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

static void play(const Ref<SoundClip>& sound, Vector3 place) {
    if (sound) SoundManager::Instance().PlaySound(sound, place);
}

float CoinController::GroundLevel() const { return capsuleCollider ? capsuleCollider->height * 0.5f : 0; }

void CoinController::onStarted() {
    rotateValue = chance.range(0.0f, 360.0f);
    capsuleCollider = object().component<CapsuleCollider>();
    const Vector3 place = transform().position();
    play(sound_create, place);
    transform().setPosition({place.x, GroundLevel(), place.z});
}

void CoinController::onFrame() {
    transform().setRotation(Quaternion::euler(0, rotateValue, 0) * Quaternion::euler(90, 0, 0));
    rotateValue += rotationSpeed;
    if (currentSequence == SAniSequece::STAY) return Lie();
    UpdateVerticalUpDownward();
    UpdateMove();
}

// ---- The throw ----

void CoinController::UpdateVerticalUpDownward() {
    current_time += frameTime() * verticalUpDownward_TimeScale;
    const float t = current_time, v = verticalUpDownward_Velocity, g = verticalUpDownward_Gravity;
    Vector3 place = transform().position();
    place.y = std::max(GroundLevel(), v * t - 0.5f * g * t * t);
    transform().setPosition(place);
    if (g == 0 || t >= 2 * std::abs(v / g)) currentSequence = SAniSequece::STAY;
}
void CoinController::UpdateMove() {
    transform().setPosition(transform().position() + move_dir * (move_units * frameTime()));
}

// ---- On the ground ----

void CoinController::Lie() {
    lapsedFrameFixed += frameTime();
    if (lapsedFrameFixed > lifeTime) {
        object().hide();
        return object().destroy();
    }
    force.y -= gravity;
    float floor = 0.23f;
    if (const float sinking = lapsedFrameFixed - lifeTime + deadTime; sinking > 0) {
        rotationSpeed += 0.23f;
        floor = 0.17f * std::sqrt(std::max(0.0f, 1 - sinking / deadTime)) + 0.04f;
    }
    Vector3 place = transform().position() + force;
    if (place.y < floor) {
        place.y = floor;
        rotationSpeed *= 0.998f;
    }
    transform().setPosition(place);
}

void CoinController::AddForce(Vector3 v) { force += v * (valueScale / 8); }

// ---- Taps ----

void CoinController::Picked() {
    if (std::exchange(picked, true)) return;
    lapsedFrameFixed = 0;
    rotationSpeed = 10;
    object().setTag({});
    for (auto* looks : object().all<ObjectRenderer>()) looks->setEnabled(true);
    play(sound_bounce_picked, transform().position());
}

void CoinController::CheckPicked() {
    const Camera* camera = Camera::main();
    if (picked || !camera || !Input::pointerIsDown()) return;
    for (auto& hit : castRay(camera->ray(Input::pointer()), 100, layerMask({"Item"})))
        if (auto* coin = hit.collider->ownerObject().component<CoinController>()) coin->Picked();
}

REGISTER(CoinController, Component) {
    FIELDS(lifeTime, deadTime, sound_create, sound_bounce, sound_bounce_picked, verticalUpDownward_Velocity,
           verticalUpDownward_Gravity, verticalUpDownward_TimeScale, move_dir, move_units);
    OPERATIONS(Picked);
}

} // namespace game
