#include "client/battle/MoveManager.h"

#include "client/battle/Battle.h"
#include "client/battle/BroughtBomb.h"
#include "client/battle/StandingOrder.h"
#include "client/battle/StoryFight.h"
#include "client/battle/StruckPlaces.h"
#include "client/battle/Units.h"
#include "engine/base/Log.h"

namespace game {

Battle* MoveManager::battleScript() { return Battle::Current(); }

void MoveManager::RegistMoveActor(PlayerController& actor) {
    if (!moveActors.contains(actor.id())) moveActors[actor.id()] = {actor, actor.transform().forward()};
}
void MoveManager::UnRegistMoveActor(PlayerController& actor) { moveActors.remove(actor.id()); }

static bool isInside(Vector3 point, const MoveManager::BlockInfo& block) {
    return !block.bRect && distance(point, block.center) < block.radius;
}

// ---- The step: units move one after the other, and see where those before them went ----

void MoveManager::onPhysicsStep() {
    for (auto& [unit, info] : moveActors)
        if (info.mover && !info.mover->ManualDeltaPositionMode) Move(info);
}

// How much room others need. For a hero who goes to a foe it is little, and soon none: a wide way around them looks lost.
// Around a chief, heroes keep apart at first.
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
        const bool isInHaste = leavesDanger(unit); // then he goes around nobody but a chief
        for (auto& other : tempMovers) other.reach *= isInHaste && !other.unit->Boss ? 0 : room;
        for (auto& place : placesToAvoid(unit)) tempMovers.push_back({&unit, place.centre, place.reach});
        for (auto& block : BlockInfos)
            if (!block.bRect && !isInside(from, block)) tempMovers.push_back({&unit, block.center, block.radius});
        if (!unit.moveTarget) // a unit on the free point itself is no obstacle
            std::erase_if(tempMovers, [&](auto& other) { return distance(other.place, to) <= other.reach; });
        along = wayOutOfCircles(unit, FindMoveDirection(unit, from, to, tempMovers));
    }
    unit.StepTo(from + along * walked);
    if (along == Vector3()) return;
    const float share = stepLength() * 0.1f / 0.016666668f;
    unit.transform().setRotation(slerp(unit.transform().rotation(), Quaternion::looking(along), share));
    info.last_direction = unit.transform().forward();
}

// ---- Where a unit may stand ----

Vector3 MoveManager::LimitPosition(Vector3 position, bool includeCharacters) const {
    if (includeCharacters) log::error("LimitPosition does not know about units");
    for (auto& block : BlockInfos)
        if (isInside(position, block)) position = block.center + (position - block.center).normalized() * block.radius;
    const Battle* battle = battleScript();
    if (battle && position.length() > battle->GroundSize) position = position.normalized() * battle->GroundSize;
    return position;
}

Vector3 MoveManager::LimitPosition(Vector3 _targetPos, Vector3 _attackerPos) const {
    if (BlockInfos.empty()) return _targetPos;
    for (auto& block : BlockInfos)
        if (isInside(_targetPos, block))
            _targetPos = LimitBlock_Radius(_attackerPos, _targetPos, block.center, block.radius, true);
    _targetPos.y = 0;
    const Battle* battle = battleScript();
    if (battle && _targetPos.length() < _attackerPos.length() && _targetPos.length() >= battle->GroundSize)
        _targetPos = _targetPos.normalized() * battle->GroundSize;
    return _targetPos;
}

Vector3 MoveManager::LimitBlocks(Vector3 oldPosition, Vector3 newPosition) const {
    for (auto& block : BlockInfos)
        newPosition = block.bRect ? LimitBlock_Rect(newPosition, block.listRect)
                                  : LimitBlock_Radius(oldPosition, newPosition, block.center, block.radius, false);
    return newPosition;
}

// A unit inside a circle can leave it, but not go deeper.
Vector3 MoveManager::LimitBlock_Radius(Vector3 oldPosition, Vector3 newPosition, Vector3 center, float radius,
                                       bool bDirection) {
    const float before = distance(oldPosition, center), after = distance(newPosition, center);
    if (before <= after || after >= radius) return newPosition;
    const Vector3 out = bDirection ? oldPosition - newPosition - center : newPosition - center;
    return center + out.normalized() * radius;
}

Vector3 MoveManager::LimitBlock_Rect(Vector3 newPosition, const std::vector<BlockRect>& _listBlock) {
    for (auto& [side, value] : _listBlock) switch (side) {
            case eBlockRectLimit::UP: newPosition.z = std::min(newPosition.z, value); break;
            case eBlockRectLimit::DOWN: newPosition.z = std::max(newPosition.z, value); break;
            case eBlockRectLimit::LEFT: newPosition.x = std::max(newPosition.x, value); break;
            case eBlockRectLimit::RIGHT: newPosition.x = std::min(newPosition.x, value); break;
        }
    return newPosition;
}

RECORD(MoveManager::BlockRect) { FIELDS(eLimit, limitValue); }
RECORD(MoveManager::BlockInfo) { FIELDS(center, radius, bRect, listRect); }
REGISTER(MoveManager, Component) { FIELDS(BlockInfos); }

} // namespace game
