// How a walking unit finds its way around other units.
#include <cmath>
#include <limits>

#include "client/battle/Units.h"
#include "client/battle/units/MoveManager.h"
#include "engine/draw/LineRenderer.h"
#include "engine/store/Content.h"

namespace game {

static Vector3 turned(Vector3 direction, float angle) { return Quaternion::around(Vector3::up(), angle) * direction; }
static float touchDistance(const PlayerController& a, const PlayerController& b) {
    return a.move_radius() + b.move_radius();
}

bool MoveManager::CheckObstacle(Vector3 centre1, float radius1, Vector3 centre2, float radius2) {
    return distance(centre1, centre2) <= radius1 + radius2;
}

// ---- A line and a circle ----

bool MoveManager::CheckIntersectLineCircle(Vector3 start, Vector3 end, Vector3 centre, float radius, float& t1,
                                           float& t2) {
    t1 = t2 = 0;
    const Vector3 along = end - start, from = start - centre;
    const float a = dot(along, along), b = 2 * dot(from, along), c = dot(from, from) - radius * radius;
    const float discriminant = b * b - 4 * a * c;
    if (discriminant < 0 || a == 0) return false;
    const float root = std::sqrt(discriminant);
    t1 = (-b - root) / (2 * a);
    t2 = (-b + root) / (2 * a);
    auto isOn = [](float t) { return t >= 0 && t <= 1; };
    return isOn(t1) || isOn(t2);
}

bool MoveManager::GetDistIntersectMover(Vector3 start, Vector3 end, Vector3 centre, float radius, float& distance) {
    float t1 = 0, t2 = 0;
    const bool meets = CheckIntersectLineCircle(start, end, centre, radius, t1, t2);
    distance = meets ? std::max(t1, t2) * (end - start).length() : std::numeric_limits<float>::max();
    return meets;
}

// Returns the directions that pass the circle on its left and on its right, and as `chosen` the one that is closer to
// the direction of `end`.
MoveManager::WaysAround MoveManager::GetOutsideDir(Vector3 start, Vector3 end, Vector3 centre, float radius) {
    const Vector3 toCentre = (centre - start).normalized(), toEnd = (end - start).normalized();
    const float far = distance(centre, start);
    const float half = arcSine(far > radius ? radius / far : 1.0f);
    const Vector3 left = turned(toCentre, half + 1);
    const float opening = angleBetween(left, toCentre);
    const Vector3 right = turned(left, -2 * opening);
    return {angleBetween(left, toEnd) > opening ? right : left, left, right};
}

// ---- Steering ----

// Whether the unit can ignore another unit: the two overlap already, and the unit isn't on its way to a target behind
// the other one.
static bool canBeIgnored(const PlayerController& unit, Vector3 toOther, float reach) {
    if (toOther.length() > reach) return false;
    return !unit.moveTarget || dot(unit.transform().forward(), toOther.normalized()) <= 0 || unit.IsPlayingSkill();
}

// Lists the other units that this one may have to walk around.
void MoveManager::FindObstacles(const PlayerController& unit, Obstacles& others) const {
    others.clear();
    const Vector3 here = unit.LandPosition();
    for (auto& [id, info] : moveActors) {
        const PlayerController* other = info.mover.get();
        if (!other || other == &unit || other->IsDead() || &other->object() == unit.moveTarget.get()) continue;
        const Vector3 there = other->LandPosition();
        const float reach = touchDistance(unit, *other);
        if (!canBeIgnored(unit, there - here, reach)) others.push_back({other, there, reach});
    }
}

int MoveManager::GetNearestCollider(const PlayerController& unit, Vector3 start, Vector3 end, Obstacles& others) {
    int nearest = -1;
    float shortest = std::numeric_limits<float>::max();
    for (size_t i = 0; i < others.size(); i++) {
        auto& [other, place, reach] = others[i];
        float far = 0;
        if (!other || !GetDistIntersectMover(start, end, place, reach, far)) continue;
        if (other->bMoveState && distance(other->moveTargetPos, unit.moveTargetPos) > reach) {
            other = nullptr;
            continue;
        }
        if (far >= shortest) continue;
        shortest = far;
        nearest = static_cast<int>(i);
    }
    return nearest;
}

// Returns the direction of a free path: around the nearest unit in the way, then around the nearest one on that path,
// and so on. Each unit counts only once, so that the search ends.
Vector3 MoveManager::FindMoveDirection(const PlayerController& unit, Vector3 start, Vector3 end, Obstacles& others) {
    for (;;) {
        const int nearest = GetNearestCollider(unit, start, end, others);
        if (nearest < 0) return (end - start).normalized();
        const Obstacle other = std::exchange(others[static_cast<size_t>(nearest)], {});
        const auto ways = GetOutsideDir(start, end, other.place, other.reach);
        const Vector3 facing = unit.transform().forward();
        Vector3 along = ways.chosen;
        if (unit.IsPlayingSkill()) along = (ways.chosen + facing).normalized();
        else if (dot(facing, ways.chosen) < 0.5f)
            along = dot(facing, ways.left) > dot(facing, ways.right) ? ways.left : ways.right;
        end = start + along * distance(end, start);
    }
}

// ---- Paths as lists of points ----

void MoveManager::GetOutsidePoint(Vector3 start, Vector3 centre, float radius, Vector3& left, Vector3& right) {
    const Vector3 toCentre = (centre - start).normalized();
    const float far = distance(centre, start), reach = radius * 0.5f + far;
    const float half = arcSine(far > radius ? radius / far : 1.0f);
    left = start + turned(toCentre, half) * reach;
    right = start + turned(toCentre, -half) * reach;
}

void MoveManager::GetWayPoints(const MoverInfo& mover, Vector3 start, Vector3 end, std::vector<Vector3>& points,
                               bool bLeft, Obstacles* others) {
    const PlayerController& unit = *mover.mover;
    Obstacles all;
    if (!others) {
        FindObstacles(unit, all);
        others = &all;
        points.push_back(start);
    }
    bool isBlocked = false;
    for (int nearest; (nearest = GetNearestCollider(unit, start, end, *others)) >= 0; isBlocked = true) {
        const Obstacle other = std::exchange((*others)[static_cast<size_t>(nearest)], {});
        Vector3 left, right;
        GetOutsidePoint(start, other.place, other.reach, left, right);
        end = bLeft ? left : right;
    }
    points.push_back(end);
    if (isBlocked) GetWayPoints(mover, end, unit.moveTargetPos, points, bLeft, others);
}

void MoveManager::DrawLines(const std::vector<Vector3>& points, Color color) {
    Object& line = World::make("Path");
    auto& shown = line.add<LineRenderer>();
    shown.points = points;
    shown.startColor = shown.endColor = color;
    shown.startWidth = shown.endWidth = 0.05f;
    shown.materials = {loadAsset<Material>("plain")};
    line.destroyAfter(0);
}

float MoveManager::GetPathLength(const std::vector<Vector3>& list_of_path, bool bDrawDebugLine) {
    if (bDrawDebugLine) DrawLines(list_of_path, {1, 0, 0});
    float length = 0;
    for (size_t i = 1; i < list_of_path.size(); i++) length += distance(list_of_path[i - 1], list_of_path[i]);
    return length;
}

bool MoveManager::GetDecisionLeft(const PlayerController& unit) {
    const MoverInfo* info = moveActors.find(unit.id());
    if (!info) return true;
    std::vector<Vector3> left, right;
    GetWayPoints(*info, unit.LandPosition(), unit.moveTargetPos, left, true);
    GetWayPoints(*info, unit.LandPosition(), unit.moveTargetPos, right, false);
    return GetPathLength(left, unit.DrawDebugPath) < GetPathLength(right, unit.DrawDebugPath);
}

bool MoveManager::IsNeedPath(const PlayerController& unit) {
    const PlayerController* target = unitOf(unit.moveTarget.get());
    if (!moveActors.contains(unit.id()) || (unit.moveTarget && (!target || !moveActors.contains(target->id()))))
        return false;
    Obstacles others;
    FindObstacles(unit, others);
    return GetNearestCollider(unit, unit.LandPosition(), unit.moveTargetPos, others) >= 0;
}

} // namespace game
