#include "client/battle_view/StepAside.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/units/ProjectileController.h"
#include "client/battle_view/CameraController.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/motion/DrawnAside.h"

namespace game {

static constexpr float usualDistance = 8; // typical distance in metres from the camera to a fighter

static Vector3 flat(Vector3 v) { return Vector3{v.x, 0, v.z}.normalized(); }

static float radiusOf(const PlayerController& unit) { return unit.skinCollider->radius * unit.transform().scale().y; }

// Returns the shortest way out of the bodies of bosses, which would hide the unit. Fighters can get into such a body
// when they walk onto the battlefield, or when they leave a crowd.
static Vector3 wayOut(const PlayerController& unit, Vector3 place) {
    Vector3 way;
    if (unit.Boss) return way;
    for (const PlayerController& boss : componentsOf<PlayerController>()) {
        if (!boss.Boss || !boss.skinCollider || boss.IsDead()) continue;
        const Vector3 between = place + way - boss.transform().position(), out{between.x, 0, between.z};
        way += out.normalized() * std::max(radiusOf(boss) + radiusOf(unit) - out.length(), 0.0f);
    }
    return way;
}

// Returns where the unit really stands, not where its model is drawn.
static Vector3 placeOf(const PlayerController& unit) {
    const auto* figure = unit.object().component<DrawnAside>();
    return unit.LandPosition() - (figure ? figure->way() : Vector3());
}

// Returns a step towards the victim for units that fight at close range, since they stand too far away for their
// weapons to touch the victim.
static Vector3 stepIn(const PlayerController& unit) {
    constexpr float weapon = 0.6f, most = 0.35f; // metres: length of a weapon, and of the longest step
    const PlayerController* victim = unitOf(unit.attackTarget.get());
    if (unit.projectile || unit.bMoveState || unit.Boss || !victim || victim->IsDead() || !victim->skinCollider)
        return {};
    const Vector3 between = placeOf(*victim) - placeOf(unit);
    const float far = between.length(), gap = far - radiusOf(unit) - radiusOf(*victim) - weapon;
    if (far > unit.move_radius() + victim->move_radius() + unit.characterInfo->AtkRange) return {};
    return between.normalized() * std::clamp(victim->Boss ? gap : gap / 2, 0.0f, most);
}

std::vector<StepAside::Fighter> StepAside::Fighters() const {
    std::vector<Fighter> found;
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying()) return found;
    const Vector3 eye = transform().position(), right = flat(transform().right()), ahead = cross(right, Vector3::up());
    for (PlayerController& unit : componentsOf<PlayerController>()) {
        auto* figure = unit.object().component<DrawnAside>();
        if (!figure || !unit.skinCollider || unit.IsDead()) continue;
        const Vector3 place = unit.transform().position() - figure->way();
        if (Vector3{place.x, 0, place.z}.length() > battle->GroundSize || place.y > 0.5f) continue;
        const Vector3 near = stepIn(unit), out = near + wayOut(unit, place + near), way = place + out - eye;
        const float depth = dot(way, ahead), size = unit.transform().scale().y;
        if (depth < 1) continue;
        found.push_back({.figure = figure,
                         .isHero = unit.object().tag() == names::Player,
                         .stays = unit.Boss,
                         .height = unit.skinCollider->height * size,
                         .radius = radiusOf(unit),
                         .out = out,
                         .x = std::atan2(dot(way, right), depth) * usualDistance,
                         .depth = depth,
                         .now = dot(figure->way() - out, right),
                         .goal = 0});
    }
    return found;
}

// The camera looks down, so a fighter who stands far enough behind another one is seen above him and needs no gap.
float StepAside::MissingGap(const Fighter& left, const Fighter& right) const {
    const auto& [front, rear] = left.depth < right.depth ? std::tie(left, right) : std::tie(right, left);
    const float over = (rear.depth - front.depth) * pitchSin / ((front.height - 0.1f * rear.height) * pitchCos);
    const float gap = (left.radius + right.radius) * (1 - std::pow(clamp01(over), 3.0f));
    return gap - (right.x + right.goal - left.x - left.goal);
}

bool StepAside::IsLeft(const Fighter& a, const Fighter& b) const {
    if (std::abs(a.x - b.x) > passing) return a.x < b.x;
    const float between = a.x + a.now - b.x - b.now; // metres between the drawn models; below 0: a is left
    return std::abs(between) > 0.001f || a.isHero == b.isHero ? between < 0 : a.isHero;
}

void StepAside::onLateFrame() {
    constexpr int rounds = 8;
    const auto* director = object().component<CameraController>();
    // Does nothing during the opening and close-ups: while the camera turns, models would slide to and fro.
    if (director && (director->IsCloseUp() || !director->IntroCameraComplete())) return;
    const float pitch = std::asin(-transform().forward().y);
    pitchSin = std::sin(pitch), pitchCos = std::cos(pitch);
    fighters = Fighters();
    std::vector<std::pair<Fighter*, Fighter*>> pairs; // left and right
    for (size_t i = 0; i < fighters.size(); i++)
        for (size_t j = i + 1; j < fighters.size(); j++) {
            Fighter &a = fighters[i], &b = fighters[j];
            if (std::abs(a.x - b.x) > a.radius + b.radius + MostFor(a) + MostFor(b)) continue;
            if (IsLeft(a, b)) pairs.emplace_back(&a, &b);
            else pairs.emplace_back(&b, &a);
        }
    for (int round = 0; round < rounds; round++)
        for (auto& [left, right] : pairs) {
            const float missing = MissingGap(*left, *right);
            if (missing <= 0) continue;
            if (!left->stays) left->goal = std::max(left->goal - missing / 2, -MostFor(*left));
            if (!right->stays) right->goal = std::min(right->goal + missing / 2, MostFor(*right));
        }
    const Vector3 across = flat(transform().right());
    const float share = 1 - std::exp(-speed * frameTime());
    for (const Fighter& fighter : fighters)
        fighter.figure->set(mix(fighter.figure->way(), fighter.out + across * fighter.goal, share));
    BendShots();
}

// Lets shots begin and end at the drawn models, which can stand beside their units.
void StepAside::BendShots() const {
    for (ProjectileController& shot : componentsOf<ProjectileController>()) {
        auto* drawn = shot.object().component<DrawnAside>();
        if (!drawn) continue;
        const Vector3 place = shot.transform().position() - drawn->way();
        Vector3 way;
        for (const Object* end : {shot.Shooter(), shot.Aim()})
            if (const auto* figure = end ? end->component<DrawnAside>() : nullptr)
                way += figure->way() * clamp01(1.5f - distance(place, centreOf(*end) - figure->way()));
        drawn->set(way);
    }
}

REGISTER(StepAside, Component) { FIELDS(most, mostOfFoes, speed, passing); }

} // namespace game
