#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/heroes/HeroOrder.h"

namespace game {

class GrinderInformation;
class NewItemInformation;
class RuneInformation;

// Sorts lists of items, grinders and runes. For each of these kinds, all lists use the order that the player has chosen
// last, which is stored in the settings. Higher values come first; ascending order is the exact reverse.
struct ItemOrder {
    MEMBER_ENUM(SortType, DEFAULT, STAR, GRADE, LATEST);
    // What the list shows: items of one type, items of one set, or materials. With SortType::DEFAULT, items of one type
    // are sorted by set first, items of one set by type.
    MEMBER_ENUM(EquipSortType, ITEM_TYPE, SET_TYPE, FUSION_TYPE);
    using OrderType = HeroOrder::OrderType;

    static void sort(std::vector<Shared<NewItemInformation>>& items, EquipSortType by);
    static void sort(std::vector<Shared<GrinderInformation>>& grinders);
    static void sort(std::vector<Shared<RuneInformation>>& runes);

    static int ScoreForSetType(ITEM_SET set);
    static int ScoreForItemType(ITEM_TYPE type);

    // Names of the settings that store the player's choice.
    static constexpr const char *itemSort = "ItemSortType", *itemDirection = "ItemOrderType",
                                *grinderSort = "GrinderSortType", *grinderDirection = "GrinderOrderType",
                                *runeSort = "RuneSortType", *runeDirection = "RuneOrderType";
    static SortType sortType(const char* key);
    static bool isAscending(const char* key);
    static void switchDirection(const char* key);
};

} // namespace game
