#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

struct CHeroData;

// One possible drop of a drop group.
struct CWorldDropData {
    int id = 0; // the drop group
    REWARD_TYPE RewardType01{};
    std::string RewardType02; // hero number, item type or rune type
    std::string RewardType03; // item, rune or grinder box
    int RewardMinValue = 0;
    int RewardMaxValue = 0;
    int PerValue = 0;
};

// The possible drops of an act, without repetitions.
struct CWorldDropInfo {
    struct DropHero {
        Row<CHeroData> kind;
        int stars; // with which the hero comes; the most if they differ
    };
    std::vector<ITEM_SET> item_setList;
    std::vector<DropHero> hero_List;
    std::vector<RUNE_TYPE> rune_typeList;
};

} // namespace game
