#pragma once

#include <string>

#include "client/data/ThreeRewards.h"

namespace game {

// A mission of an act: up to four quests, and the rewards for completing all of them.
struct CChapterRewardData : ThreeRewards {
    int id = 0;
    DUNGEON_DIFFICULTY difficulty{};
    int Act = 0;
    int County = 0; // number of the mission in its act, from 1
    int mission_0 = 0, mission_1 = 0, mission_2 = 0, mission_3 = 0;
    int next_mission = 0;

    static std::string GetKey(DUNGEON_DIFFICULTY difficulty, int act, int county);
    std::string KEY() const { return GetKey(difficulty, Act, County); }
};

} // namespace game
