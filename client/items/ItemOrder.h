#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/heroes/HeroOrder.h"

namespace game {

class GrinderInformation;
class NewItemInformation;
class RuneInformation;

// The order of the lists of items, grinders and runes. All lists of a kind share the player's choice, which is kept in the
// settings. Higher values come first; ascending order is the exact reverse.
struct ItemOrder {
    MEMBER_ENUM(SortType, DEFAULT, STAR, GRADE, LATEST);
    MEMBER_ENUM(EquipSortType, ITEM_TYPE, SET_TYPE, FUSION_TYPE); // what the list is sorted by first, with DEFAULT
    using OrderType = HeroOrder::OrderType;

    static void sort(std::vector<Shared<NewItemInformation>>& items, EquipSortType by);
    static void sort(std::vector<Shared<GrinderInformation>>& grinders);
    static void sort(std::vector<Shared<RuneInformation>>& runes);

    static int ScoreForSetType(ITEM_SET set);
    static int ScoreForItemType(ITEM_TYPE type);

    // The keys of the settings.
    static constexpr const char *itemSort = "ItemSortType", *itemDirection = "ItemOrderType",
                                *grinderSort = "GrinderSortType", *grinderDirection = "GrinderOrderType",
                                *runeSort = "RuneSortType", *runeDirection = "RuneOrderType";
    static SortType sortType(const char* key);
    static bool isAscending(const char* key);
    static void turn(const char* key); // to the other direction
};

} // namespace game
