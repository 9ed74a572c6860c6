#include "client/battle/units/MoveManager.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "engine/base/Log.h"

namespace game {

Battle* MoveManager::battleScript() { return Battle::Current(); }

void MoveManager::RegistMoveActor(PlayerController& actor) {
    if (!moveActors.contains(actor.id())) moveActors[actor.id()] = {actor, actor.transform().forward()};
}
void MoveManager::UnRegistMoveActor(PlayerController& actor) { moveActors.remove(actor.id()); }

// ---- Where a unit may stand ----

Vector3 MoveManager::LimitPosition(Vector3 position, bool includeCharacters) const {
    if (includeCharacters) log::error("LimitPosition does not know about units");
    for (auto& block : BlockInfos)
        if (block.Holds(position)) position = block.center + (position - block.center).normalized() * block.radius;
    const Battle* battle = battleScript();
    if (battle && position.length() > battle->GroundSize) position = position.normalized() * battle->GroundSize;
    return position;
}

Vector3 MoveManager::LimitPosition(Vector3 _targetPos, Vector3 _attackerPos) const {
    if (BlockInfos.empty()) return _targetPos;
    for (auto& block : BlockInfos)
        if (block.Holds(_targetPos))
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

// Ends a step into the circle at its edge.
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
