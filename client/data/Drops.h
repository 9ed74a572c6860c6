#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

struct CHeroData;

// A possible drop. All rows with the same id form a drop group, which stages refer to.
struct CWorldDropData {
    int id = 0;
    REWARD_TYPE RewardType01{};
    std::string RewardType02; // depends on RewardType01: for example a hero number or an item type
    std::string RewardType03; // heroes: star rank; others: box from which the item, rune or grinder is drawn
    int RewardMinValue = 0;
    int RewardMaxValue = 0;
    int PerValue = 0;
};

// The possible drops of an act, without repetitions.
struct CWorldDropInfo {
    struct DropHero {
        Row<CHeroData> kind;
        int stars; // star rank of the hero; the highest one if it differs between stages
    };
    std::vector<ITEM_SET> item_setList;
    std::vector<DropHero> hero_List;
    std::vector<RUNE_TYPE> rune_typeList;
};

} // namespace game
