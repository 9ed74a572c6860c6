#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Stages.h"
#include "engine/core/Task.h"

namespace game {

// The rules of dungeons whose floors open one after the other: the tower and the culvert.

// Determines how a list shows each floor. Call next() once for each floor, from the lowest up.
class FloorWalk {
public:
    struct Floor {
        bool isCleared, isNext, isOpen;
        bool showsLevel; // this is the first of several floors that need the same player level
    };
    Floor next(const WorldDungeonRewardData& stage, int index, bool isCleared);
    int lastClear() const { return last; } // index of the highest cleared floor; -1: none

private:
    int last = -1, level = 0;
};

bool hasLevelFor(const WorldDungeonRewardData& stage);
std::string levelText(const WorldDungeonRewardData& stage); // "Opens at level 10"
void tellWhyClosed(const Object& floor, const WorldDungeonRewardData& stage);

Task<bool> confirmFloor(bool isCleared); // returns whether the player enters the floor; asks him only if it is cleared
Task<> enterFloor(WorldDungeonRewardData stage, bool isCleared);

} // namespace game
