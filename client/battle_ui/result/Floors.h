#pragma once

#include <string>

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

bool hasLevelFor(const WorldDungeonRewardData& stage);
std::string levelText(const WorldDungeonRewardData& stage); // "Opens at level 10"
void tellWhyClosed(const Object& floor, const WorldDungeonRewardData& stage);

Task<bool> confirmFloor(bool isCleared); // asks a player who has been there before
Task<> enterFloor(WorldDungeonRewardData stage, bool isCleared);

} // namespace game
