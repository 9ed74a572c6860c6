// Moves the units of a battle in each physics step, and leads them around each other. They move one after the other,
// and each one sees where those before it have gone.
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/orders/BroughtBomb.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/MoveManager.h"
#include "client/battle/units/StoryFight.h"

namespace game {

void MoveManager::onPhysicsStep() {
    for (auto& [unit, info] : moveActors)
        if (info.mover && !info.mover->ManualDeltaPositionMode) Move(info);
}

// Returns the share of the usual distance that the unit keeps from others on its way. A hero who goes to an enemy keeps
// half of the distance, and after `patience` none: a long way around others looks as if he was lost. Only on the way to
// a boss, he keeps the whole distance at first.
static float roomOfOthers(const PlayerController& unit) {
    constexpr float patience = 1.5f; // seconds
    const PlayerController* target = unitOf(unit.moveTarget.get());
    const bool isLate = battleTime() - unit.walksSince > patience;
    if (isStoryHero(unit) && target) return isLate ? 0 : target->Boss && !bringsBomb(unit) ? 1 : 0.5f;
    return isStoryHero(unit) || goesToPlace(unit) ? 0.5f : 1;
}

void MoveManager::Move(MoverInfo& info) {
    PlayerController& unit = *info.mover;
    const float walked = std::exchange(unit.MoveAccumulate, 0.0f);
    if (unit.IsDead() || !unit.bMoveState) return;
    const Vector3 from = unit.LandPosition(), to = unit.moveTargetPos;
    Vector3 along = (to - from).normalized();
    if (!unit.ForceMoveState() && (unit.moveTarget || distance(from, to) > unit.move_radius())) {
        FindObstacles(unit, tempMovers);
        const float room = roomOfOthers(unit);
        const bool isInHaste = leavesDanger(unit); // a unit that flees from a blow avoids only bosses, not other units
        for (auto& other : tempMovers) other.reach *= isInHaste && !other.unit->Boss ? 0 : room;
        for (auto& place : placesToAvoid(unit)) tempMovers.push_back({&unit, place.centre, place.reach});
        for (auto& block : BlockInfos)
            if (!block.bRect && !block.Holds(from)) tempMovers.push_back({&unit, block.center, block.radius});
        if (!unit.moveTarget) // what covers the goal itself is no obstacle: the unit couldn't get around it
            std::erase_if(tempMovers, [&](auto& other) { return distance(other.place, to) <= other.reach; });
        along = wayOutOfCircles(unit, FindMoveDirection(unit, from, to, tempMovers));
    }
    unit.StepTo(from + along * walked);
    if (along == Vector3()) return;
    const float share = stepLength() * 0.1f / 0.016666668f;
    unit.transform().setRotation(slerp(unit.transform().rotation(), Quaternion::looking(along), share));
    info.last_direction = unit.transform().forward();
}

} // namespace game
