#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

struct CHeroData;

// One thing that a group of drops may give.
struct CWorldDropData {
    int id = 0; // of the group
    REWARD_TYPE RewardType01{};
    std::string RewardType02; // hero number, kind of item, kind of rune
    std::string RewardType03; // the box that an item, rune or grinder comes from
    int RewardMinValue = 0;
    int RewardMaxValue = 0;
    int PerValue = 0;
};

// What the stages of an act may drop, each thing once.
struct CWorldDropInfo {
    std::vector<ITEM_SET> item_setList;
    Rows<CHeroData> hero_List;
    std::vector<RUNE_TYPE> rune_typeList;
};

} // namespace game
