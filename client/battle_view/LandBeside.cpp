#include "client/battle_view/LandBeside.h"

#include "client/battle/Units.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

static constexpr float radius = 0.4f; // of a chest

// Of the fallen figure, which can cover more ground than the unit took.
static float halfWidthOf(const PlayerController& unit) {
    float half = unit.move_radius();
    for (const SkinRenderer* figure : unit.object().allBelow<SkinRenderer>()) {
        const Vector3 size = figure->bounds().size();
        half = std::max(half, std::max(size.x, size.z) / 2);
    }
    return half;
}

static bool isTaken(Vector3 place) {
    for (const PlayerController& unit : componentsOf<PlayerController>())
        if (!unit.IsDead() && distance(unit.transform().position(), place) < radius + unit.move_radius()) return true;
    return false;
}

void LandBeside::SetTarget(Object* object) {
    const PlayerController* unit = unitOf(object);
    const Camera* camera = Camera::main();
    if (!unit || !camera) return;
    const Vector3 ahead = camera->transform().forward();
    const Vector3 nearer = Vector3{-ahead.x, 0, -ahead.z}.normalized() * (halfWidthOf(*unit) + radius);
    from = transform().position();
    for (const float heading : {0.0f, 40.0f, -40.0f, 80.0f, -80.0f}) {
        to = from + Quaternion::around(Vector3::up(), heading) * nearer;
        if (!isTaken(to)) break;
    }
    share = 0;
}

void LandBeside::Stand(Vector3 place, float heading) {
    share = 1;
    transform().setPosition(place);
    transform().setRotation(Quaternion::euler(0, heading, 0));
}

void LandBeside::onFrame() {
    constexpr float seconds = 0.5f, height = 1.2f;
    if (share == 1) return;
    share = std::min(share + frameTime() / seconds, 1.0f);
    transform().setPosition(mix(from, to, share) + Vector3::up() * (4 * height * share * (1 - share)));
}

REGISTER(LandBeside, Component) { OPERATIONS(SetTarget); }

} // namespace game
