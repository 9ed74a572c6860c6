#include "client/battle_view/LandBeside.h"

#include <algorithm>
#include <limits>

#include "client/battle/Units.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

static constexpr float radius = 0.4f; // metres, of the thrown chest

// Returns the box of the drawn model. A dead unit's model lies beside its position, and can cover more ground.
static Box bodyOf(const PlayerController& unit) {
    const Vector3 place = unit.transform().position();
    const float half = unit.move_radius();
    Box body = Box::around(place, {2 * half, 0, 2 * half});
    for (const SkinRenderer* figure : unit.object().allBelow<SkinRenderer>()) body = figure->bounds();
    return body;
}

// Returns the metres between the path and the nearest living unit, at most 1. Below 0, the path leads through a unit.
static float roomOn(Vector3 from, Vector3 to) {
    const Vector3 way = to - from;
    float room = 1; // metres; more room than this is not needed
    for (const PlayerController& unit : componentsOf<PlayerController>()) {
        if (unit.IsDead()) continue;
        const Vector3 body = bodyOf(unit).centre(), foot{body.x, from.y, body.z};
        const float nearest = clamp01(dot(foot - from, way) / std::max(dot(way, way), 0.01f));
        room = std::min(room, distance(from + way * nearest, foot) - radius - unit.move_radius());
    }
    return room;
}

void LandBeside::SetTarget(Object* object) {
    const PlayerController* unit = unitOf(object);
    const Camera* camera = Camera::main();
    if (!unit || !camera) return;
    const Vector3 ahead = camera->transform().forward();
    const Box body = bodyOf(*unit);
    const float half = std::max({body.size().x, body.size().z, 2 * unit->move_radius()}) / 2;
    const Vector3 nearer = Vector3{-ahead.x, 0, -ahead.z}.normalized() * (half + radius);
    from = {body.centre().x, transform().position().y, body.centre().z};
    float most = std::numeric_limits<float>::lowest();
    for (const float heading : {0.0f, 40.0f, -40.0f, 80.0f, -80.0f}) {
        const Vector3 place = from + Quaternion::around(Vector3::up(), heading) * nearer;
        const float room = std::min(roomOn(from, place), 0.0f);
        if (room > most) most = room, to = place;
    }
    share = 0;
}

void LandBeside::Stand(Vector3 place, float heading) {
    share = 1;
    transform().setPosition(place);
    transform().setRotation(Quaternion::euler(0, heading, 0));
    setShown(treasure, true);
    with(lid, [](Tween& hinge) { hinge.PlayForward(); });
}

void LandBeside::onFrame() {
    constexpr float seconds = 0.5f, height = 0.8f;
    if (share == 1 || frameTime() == 0) return;
    // Uses real time. In game time, the object would hang in the air during slow motion.
    share = std::min(share + realFrameTime() / seconds, 1.0f);
    transform().setPosition(mix(from, to, share) + Vector3::up() * (4 * height * share * (1 - share)));
}

REGISTER(LandBeside, Component) {
    FIELDS(lid, treasure);
    OPERATIONS(SetTarget);
}

} // namespace game
