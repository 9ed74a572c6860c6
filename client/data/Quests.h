#pragma once

#include <string>
#include <vector>

#include "client/data/ThreeRewards.h"

namespace game {

struct CQuestData : ThreeRewards {
    int id = 0;
    QUEST_CATEGORY category{};
    QUEST_TYPE type{}; // what the player has to do, for example KILL
    REWARD_TYPE require_type{};
    QUEST_SHORTCUT shortcut_type{};
    std::vector<int> require_type_ids; // ids of stages, heroes or others, depending on `type`
    int require_cnt = 0;
    QUEST_ADD_TRIGGER add_trigger{};
    std::string add_trigger_value;

    int require_type_id() const { return require_type_ids.size() == 1 ? require_type_ids[0] : 0; }
    std::string CATE_POSTFIX() const; // letter of the category in localisation keys
    std::string NameDesc() const;
    std::string ContentDesc() const;
    std::string SummaryDesc() const;
};

// The reward for one day of an attendance book, which has a gift for each day on which the player logs in.
struct CAttendanceInfoProto {
    int book_id = 0;
    int progression = 0; // number of the day, from 1
    REWARD_TYPE reward_type{};
    std::string reward_value0;
    std::string reward_value1;
};

// The gift for one day of an attendance package. After its purchase, the player gets a gift every day.
struct CAttendancePackageData {
    int Day = 0;
    std::string TextKey;
    std::string IconName;
    int Grade = 0; // number of stars on the icon
};

// Crystals for reaching the highest level of a star rank.
struct CMaxLevelRewardData {
    int starRate = 0;
    int rewardCash = 0;
};

// A possible gift for mileage points, which the player earns with summons. The gift is drawn at random.
struct MileageData {
    using REWARD_GRADE = game::REWARD_GRADE;

    int id = 0;
    REWARD_GRADE Grade{};
    REWARD_TYPE reward_0_type{}, reward_1_type{}, reward_2_type{}, reward_3_type{}, reward_4_type{}, reward_5_type{};
    std::string reward_0_value_0, reward_1_value_0, reward_2_value_0, reward_3_value_0, reward_4_value_0,
        reward_5_value_0;
    std::string reward_0_value_1, reward_1_value_1, reward_2_value_1, reward_3_value_1, reward_4_value_1,
        reward_5_value_1;
    int PerValue = 0;

    std::vector<RewardInfo> REWARD_INFOS() const; // leaves out unused rewards, whose type is NONE
};

// The reward for inviting friends.
struct CKaKaoInvitableReward {
    int count = 0; // number of invited friends
    REWARD_TYPE rewardType{};
    int value0 = 0;
    int value1 = 0;
};

// A reward for fighting the world boss, for example for players on ranks 4 to 10, or for the best 5 percent.
struct CWorldBossReward {
    int id = 0;
    int RankMin = 0; // 0: the two percentages count instead
    int RankMax = 0;
    int PercentMin = 0;
    int PercentMax = 0;
    REWARD_TYPE Reward_0_Type1{};
    std::string Reward_0_Type2, Reward_0_Type3, Reward_0_Value;
    REWARD_TYPE Reward_1_Type1{};
    std::string Reward_1_Type2, Reward_1_Type3, Reward_1_Value;
    REWARD_TYPE Reward_2_Type1{};
    std::string Reward_2_Type2, Reward_2_Type3, Reward_2_Value;
};

} // namespace game
