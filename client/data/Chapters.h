#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// A chapter mission: the quests to complete and their rewards.
struct CChapterRewardData {
    int id = 0;
    DUNGEON_DIFFICULTY difficulty{};
    int Act = 0;
    int County = 0; // position among the missions of its act, from 1
    int mission_0 = 0, mission_1 = 0, mission_2 = 0, mission_3 = 0;
    int next_mission = 0;
    REWARD_TYPE reward_0_type{};
    int reward_0_value_0 = 0, reward_0_value_1 = 0;
    REWARD_TYPE reward_1_type{};
    int reward_1_value_0 = 0, reward_1_value_1 = 0;
    REWARD_TYPE reward_2_type{};
    int reward_2_value_0 = 0, reward_2_value_1 = 0;

    static std::string GetKey(DUNGEON_DIFFICULTY difficulty, int act, int county);
    std::string KEY() const { return GetKey(difficulty, Act, County); }
};

} // namespace game
