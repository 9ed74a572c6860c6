#include "client/battle/BehindGiant.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/StoryFight.h"
#include "client/battle/StruckPlaces.h"
#include "client/battle/Units.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// About where the camera stands, whatever happens, and how steeply it looks down: the fight must not depend on it.
static constexpr Vector3 eye{0, 0, -7.5f};
static constexpr float steepness = 0.53f;

static float bodyOf(const PlayerController& unit) { return unit.skinCollider->radius * unit.transform().scale().y; }
static float heightOf(const PlayerController& unit) { return unit.skinCollider->height * unit.transform().scale().y; }

// Half the width of what the giant hides at this distance behind him; 0: it is seen over his head.
static float hiddenBehind(const PlayerController& giant, const PlayerController& unit, float behind) {
    constexpr float face = 0.6f; // of the height: whose upper part is seen is found
    constexpr float drawnAside = 0.3f; // metres: figures make some room by themselves
    const bool isCovered = behind > 0 && behind * steepness < heightOf(giant) - face * heightOf(unit);
    return isCovered ? bodyOf(giant) + bodyOf(unit) - drawnAside : 0;
}

static bool isFree(const PlayerController& unit, Vector3 place) {
    constexpr float inside = 0.9f; // of the ground
    const Battle* battle = unit.battleScript();
    return battle && place.length() < inside * battle->GroundSize && unit.GetCollideObstacle(place, 0.5f).empty() &&
           !isInStruckPlace(unit, place);
}

// Around the giant, as far from him as before.
static std::optional<Vector3> placeBeside(const PlayerController& giant, const PlayerController& unit) {
    const Vector3 there = giant.LandPosition(), ahead = (there - eye).normalized(), right = cross(Vector3::up(), ahead),
                  way = unit.LandPosition() - there;
    const float aside = dot(way, right), hidden = hiddenBehind(giant, unit, dot(way, ahead));
    if (std::abs(aside) >= hidden) return {};
    constexpr float clear = 0.2f; // metres, or the next step would hide him again
    const float out = hidden + clear, far = std::max(way.length(), out), on = std::sqrt(far * far - out * out);
    for (const float side : {aside < 0 ? -1.0f : 1.0f, aside < 0 ? 1.0f : -1.0f})
        if (const Vector3 place = there + right * (side * out) + ahead * on; isFree(unit, place)) return place;
    return {};
}

std::optional<Vector3> placeInSight(const PlayerController& unit) {
    if (!isStoryFight() || unit.Boss || !unit.skinCollider) return {};
    std::optional<Vector3> place;
    for (const Name side : {names::Monster, names::Player})
        eachUnit(side, [&](const PlayerController& giant) {
            if (!place && giant.Boss && giant.skinCollider && !giant.IsDead() && !giant.IsInvisible() &&
                !giant.bMoveState)
                place = placeBeside(giant, unit);
        });
    return place;
}

} // namespace game
