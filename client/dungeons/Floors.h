#pragma once

#include "client/Game.h"
#include "client/data/Stages.h"
#include "engine/core/Task.h"

namespace game {

// The rules of dungeons whose floors open one after the other: the tower and the culvert.

// Tells how each floor looks, from the lowest one up.
class FloorWalk {
public:
    struct Floor {
        bool isCleared, isNext, isOpen;
        bool showsLevel; // the first of several floors that need the same level
    };
    Floor next(const WorldDungeonRewardData& stage, int index, bool isCleared);
    int lastClear() const { return last; } // -1: none yet

private:
    int last = -1, level = 0;
};

void tellWhyClosed(const Object& floor, const WorldDungeonRewardData& stage);
Task<> enterFloor(WorldDungeonRewardData stage, bool isCleared); // asks first if the player has been there

} // namespace game
