#pragma once

#include "client/data/ThreeRewards.h"

namespace game {

// A tier of the arena league.
struct CArenaDefine {
    using ARENA_TIER = game::ARENA_TIER;

    int ArenaTerm = 0;
    ARENA_TIER ArenaClass{};
    int UpPoint = 0;   // points that move a player up to the next tier; 0: this is the highest tier
    int StayPoint = 0; // points that a player needs to stay in this tier
    int ResetPoint = 0;
    int ResetPointPC = 0;
    int ArenaETime = 0;
    int ResetTime = 0;
    int ResetCash = 0; // crystals for an early refresh of the opponents
};

// A season's reward for players of a tier, for example for ranks 2 to 5, or for the best 10 percent.
struct CArenaReward : ThreeRewards {
    ARENA_TIER ArenaClass{};
    int ArenaGradeRankMin = 0; // 0: the two percentages count instead
    int ArenaGradeRankMax = 0;
    float ArenaGradePercentMin = 0; // 0.1 for 10 percent
    float ArenaGradePercentMax = 0;

    bool IS_IN_RANK() const { return ArenaGradeRankMin > 0; }
};

// The bonus for a number of victories in a row.
struct CArenaVictoryReward {
    ARENA_TIER grade{};
    int victories = 0;
    int score = 0;
    int honor = 0;
};

// A hero of a preset opponent in the second arena (ARENATWO).
struct CArenaTwoHeroData {
    int id = 0;
    int group = 0; // number of the opponent, from 1
    int vnum = 0;
    int star = 0;
    int level = 0;
    int skillLevel1 = 0;
    int skillLevel2 = 0;
    int partySlot = 0;  // 1 to 6
    int itemNumber = 0; // CArenaTwoItemData::group of the items that the hero wears
    bool bleader = false;
};

struct CArenaTwoItemData {
    int id = 0;
    int group = 0;
    ITEM_TYPE item_type{};
    ITEM_SET item_set{};
    ITEM_GRADE item_grade{};
    int itemStarRate = 0;
    int ItemLevel = 0;
    ITEM_STAT item_MainStat{};
    int item_MainValue = 0;
    ITEM_STAT item_OptStat1{}, item_OptStat2{}, item_OptStat3{}, item_OptStat4{};
    int item_OptValue1 = 0, item_OptValue2 = 0, item_OptValue3 = 0, item_OptValue4 = 0;
};

} // namespace game
