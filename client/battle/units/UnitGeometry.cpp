// Where units stand, and what is in their way. Each unit counts as a circle on the ground.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/units/MoveManager.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

bool isOnField(const PlayerController& unit) {
    constexpr float beside = 3; // metres beyond the edge of the ground, as far as a hit can throw a unit
    const Battle* battle = Battle::Current();
    return battle && unit.StateName() != "FirstGoInside" && unit.LandPosition().length() < battle->GroundSize + beside;
}

Vector3 centreOf(const Object& object) {
    const PlayerController* unit = unitOf(&object);
    const CapsuleCollider* body = unit ? unit->skinCollider.get() : nullptr;
    return body ? object.transform().toWorld(body->centre) : object.transform().position();
}

Object& centreObjectOf(const PlayerController& unit) {
    auto* effects = unit.object().component<UnitEffects>();
    Object* centre = effects ? effects->CenterObject() : nullptr;
    return centre ? *centre : unit.object();
}

Vector3 PlayerController::LandPosition() const {
    const Vector3 place = transform().position();
    return {place.x, 0, place.z};
}

void PlayerController::LimitMove(Vector3 point) {
    if (bAbleMove) LimitTeleportPos(point);
}

// Moves the unit to the point. A unit outside of the ground can enter it, but a unit inside cannot leave it.
void PlayerController::LimitTeleportPos(Vector3 point) {
    const Battle* battle = battleScript();
    if (!battle) return;
    const bool isFree = !moveManager || moveManager->BlockInfos.empty();
    if (isFree && point.y == 0 && point == transform().localPosition() && !object().parent()) return;
    if (!isFree) {
        const Vector3 limited = moveManager->LimitBlocks(LandPosition(), point);
        point.x = limited.x;
        point.z = limited.z;
    }
    const Vector3 flat{point.x, 0, point.z};
    if (LandPosition().length() < point.length() && flat.length() >= battle->GroundSize) {
        // Without this factor, a rounding error could put the unit outside of the ground, and it would walk back to the
        // middle.
        constexpr float within = 0.99999f;
        const Vector3 edge = flat.normalized() * (battle->GroundSize * within);
        point.x = edge.x;
        point.z = edge.z;
    }
    transform().setPosition(point);
}

// ---- Units in the way ----

static bool isObstacle(const PlayerController& unit) { return !unit.IsDead() && !unit.ignore_obstacle; }

void PlayerController::GetObstaclesByTags(std::initializer_list<Name> tags, const Ignored& ignore,
                                          std::vector<PlayerController*>& list) {
    for (Name side : tags)
        eachUnit(side, [&](PlayerController& unit) {
            if (isObstacle(unit) && std::ranges::find(ignore, &unit.object()) == ignore.end()) list.push_back(&unit);
        });
}

const std::vector<PlayerController*>& PlayerController::GetCollideObstacle(Vector3 point, const Ignored& ignore,
                                                                           float scale) const {
    static std::vector<PlayerController*> touched; // heroes before monsters
    touched.clear();
    std::ptrdiff_t heroes = 0;
    for (PlayerController& unit : componentsOf<PlayerController>()) {
        const bool touches = distance(unit.LandPosition(), point) <= (move_radius() + unit.move_radius()) * scale;
        if (!touches || !isObstacle(unit) || std::ranges::find(ignore, &unit.object()) != ignore.end()) continue;
        const Name side = unit.object().tag();
        if (side == names::Player) touched.insert(touched.begin() + heroes++, &unit);
        else if (side == names::Monster) touched.push_back(&unit);
    }
    return touched;
}

const std::vector<PlayerController*>& PlayerController::GetCollideObstacle(Vector3 point, float scale) const {
    static Ignored own;
    own.assign(1, &object());
    return GetCollideObstacle(point, own, scale);
}

// Returns the other units that this one would touch at the point. A unit exactly at the point is left out, since it
// gives no direction in which to avoid it.
const std::vector<PlayerController*>& PlayerController::CheckPointForCircles(Vector3 point,
                                                                             const Object* ignore) const {
    static std::vector<PlayerController*> collisions;
    collisions.clear();
    for (Name side : {names::Player, names::Monster})
        eachUnit(side, [&](PlayerController& unit) {
            if (&unit == this || &unit.object() == ignore || !isObstacle(unit)) return;
            const float far = distance(unit.LandPosition(), point);
            if (far > 0.00001f && far <= move_radius() + unit.move_radius()) collisions.push_back(&unit);
        });
    return collisions;
}

// ---- Paths around other units ----

static bool crosses(Vector3 start, Vector3 end, const PlayerController& unit, float radius) {
    float t1 = 0, t2 = 0;
    return MoveManager::CheckIntersectLineCircle(start, end, unit.LandPosition(), unit.move_radius() + radius, t1, t2);
}

bool PlayerController::CheckIntersectLineCircle(Vector3 start, Vector3 end, float radius, const Ignored& ignore) const {
    static std::vector<PlayerController*> obstacles;
    obstacles.clear();
    GetObstaclesByTags({names::Player, names::Monster}, ignore, obstacles);
    return std::ranges::any_of(obstacles, [&](auto* unit) { return crosses(start, end, *unit, radius); });
}

// Returns a point to which the unit can walk without touching others. Each pass turns the path until it leads past all
// units in the way, and the next pass checks the new path.
Vector3 PlayerController::CheckAllIntersectLineCircle(Vector3 start, Vector3 destination, const Ignored& ignore,
                                                      bool bLeft, int depth, float ahead) const {
    static std::vector<PlayerController*> obstacles;
    obstacles.clear();
    GetObstaclesByTags({names::Monster, names::Player}, ignore, obstacles);
    for (; depth >= 1; depth--, ahead = 5) {
        const Vector3 along = (destination - start).normalized();
        const Vector3 end = start + along * std::min(ahead, distance(start, moveTargetPos));
        Vector3 best = along;
        float widest = 0;
        bool isFree = true;
        for (auto* unit : obstacles) {
            if (!crosses(start, end, *unit, move_radius())) continue;
            const auto ways =
                MoveManager::GetOutsideDir(start, end, unit->LandPosition(), unit->move_radius() + move_radius());
            const Vector3 way = bLeft ? ways.right : ways.left;
            isFree = false;
            if (const float angle = angleBetween(along, way); angle >= widest) {
                widest = angle;
                best = way;
            }
        }
        if (isFree) break;
        destination = start + best * distance(destination, start);
    }
    return destination;
}

} // namespace game
