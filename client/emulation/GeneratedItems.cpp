#include "client/emulation/GeneratedItems.h"

#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/NewStats.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/NewItemInformation.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"

namespace game {
namespace {

// Limits for the random value of an option. A main stat begins with `lowest`, and a level-up adds `highest`.
struct Range {
    int lowest, highest;
    int draw() const { return gameRandom().range(lowest, highest); }
};
Range rangeOf(ITEM_STAT stat, int star_rate, bool isOption) {
    auto info = GameDataTable::Instance().GetItemStatInfo(stat, isOption);
    const auto star = static_cast<size_t>(star_rate - 1);
    return {cutToInt(info->minValuesForStar.at(star)), cutToInt(info->maxValuesForStar.at(star))};
}
Range mainRange(const NewItemInformation& item) { return rangeOf(item.main_stat, item.star_rate, false); }
Range optionRange(const NewItemInformation& item, ITEM_STAT stat) { return rangeOf(stat, item.star_rate, true); }

bool isAccessory(ITEM_TYPE type) {
    return type == ITEM_TYPE::EARRING || type == ITEM_TYPE::NECKLACE || type == ITEM_TYPE::RING;
}

// ---- Errors ----

std::string described(const NewItemInformation& item) {
    return format(" itemType:{0} grade{1}", enumText(item.itemType), enumText(item.grade));
}
[[noreturn]] void refuseMain(std::string_view what, ITEM_ENHANCEMENT_TYPE change, const NewItemInformation& item) {
    throw Error(format("{0}:{1}{2}", what, enumText(change), described(item)));
}

// ---- New items ----

Shared<NewItemInformation> newItem(ITEM_SET set_type, ITEM_TYPE itemType, ITEM_GRADE grade, int star_rate) {
    auto item = make<NewItemInformation>();
    item->id = UserDataManagerStandalone::ITEM_ID();
    item->set_type = set_type;
    item->itemType = itemType;
    item->grade = grade;
    item->star_rate = star_rate;
    return item;
}

Row<CItemBuildData> firstLevel(const NewItemInformation& item) {
    auto rule = GameDataTable::Instance().GetItemBuildData(item.grade, 1);
    if (rule->Main != ITEM_ENHANCEMENT_TYPE::MainRandom)
        refuseMain("[CreateItemNew]Item create error Main value", rule->Main, item);
    return rule;
}

std::vector<ITEM_STAT> freeStats(NewItemInformation& item) {
    return newStats(GameDataTable::Instance().GetAvailableItemStatInfo(item.itemType, true), item);
}

void drawOptions(NewItemInformation& item, const CItemBuildData& rule) {
    auto options = item.options();
    size_t used = 0;
    for (auto change : {rule.Option1, rule.Option2, rule.Option3, rule.Option4}) {
        if (change == ITEM_ENHANCEMENT_TYPE::NONE) continue;
        if (change != ITEM_ENHANCEMENT_TYPE::OptionRandom)
            throw Error(format("[CreateItemNew]Item create error Option value({0}):{1}{2}", used + 1, enumText(change),
                               described(item)));
        const auto stats = freeStats(item);
        if (stats.empty()) return;
        options[used].stat = UtilFunctions::GetRandValue(stats);
        options[used].value = optionRange(item, options[used].stat).draw();
        used++;
    }
}

void growTo(NewItemInformation& item, int level) {
    for (; level > 1 && item.level < item.MAX_LEVEL(); level--) UserDataManagerStandalone::AddItemLevel(item);
}

// ---- Level-ups ----

// Adds a stat that the item does not have yet. Does nothing if it has all stats or no free option.
void addOption(NewItemInformation& item) {
    auto options = item.options();
    const auto stats = freeStats(item);
    auto free =
        std::find_if(options.begin(), options.end(), [](auto& option) { return option.stat == ITEM_STAT::NONE; });
    if (stats.empty() || free == options.end()) return;
    free->stat = UtilFunctions::GetRandValue(stats);
    free->level = 0;
    free->value = optionRange(item, free->stat).draw();
}

bool growOptions(NewItemInformation& item, ITEM_ENHANCEMENT_TYPE change) {
    auto options = item.options();
    const auto used =
        std::count_if(options.begin(), options.end(), [](auto& option) { return option.stat != ITEM_STAT::NONE; });
    switch (change) {
        case ITEM_ENHANCEMENT_TYPE::OptionRandom: addOption(item); return true;
        case ITEM_ENHANCEMENT_TYPE::OptionAdd:
            if (used == 0) return false;
            options[0].level++;
            return true;
        case ITEM_ENHANCEMENT_TYPE::OptionAddRan: {
            if (used == 0) return false;
            auto& option = options[static_cast<size_t>(gameRandom().range(0, static_cast<int>(used)))];
            option.level++;
            option.value += optionRange(item, option.stat).draw();
            return true;
        }
        default: return false;
    }
}

} // namespace

void UserDataManagerStandalone::AddItemLevel(NewItemInformation& itemInfo) {
    if (itemInfo.level == itemInfo.MAX_LEVEL()) return;
    const auto rule = GameDataTable::Instance().GetItemBuildData(itemInfo.grade, itemInfo.level + 1);
    if (rule->Main == ITEM_ENHANCEMENT_TYPE::MainMoreAdd)
        itemInfo.main_value +=
            cutToInt(static_cast<float>(itemInfo.main_value) * Constants::MAX_LEVEL_ITEM_MAINMOREADD);
    else if (rule->Main == ITEM_ENHANCEMENT_TYPE::MainAdd) itemInfo.main_value += mainRange(itemInfo).highest;
    else refuseMain("[AddItemLevel]Item level up error main value", rule->Main, itemInfo);
    itemInfo.main_level++;

    for (int number = 1; auto change : {rule->Option1, rule->Option2, rule->Option3, rule->Option4}) {
        if (change == ITEM_ENHANCEMENT_TYPE::NONE) continue;
        if (!growOptions(itemInfo, change))
            throw Error(
                format("[AddItemLevel]Item level up error option value({0}):{1} itemType:{2} grade:{3} level:{4}",
                       number, enumText(change), enumText(itemInfo.itemType), enumText(itemInfo.grade),
                       itemInfo.level));
        number++;
    }
    itemInfo.level++;
}

// Draws new stats for all options that are not kept. The item doesn't store the grades of its whetstones, so their
// bonuses are computed as for HEROIC stones.
void ChangeOptions(NewItemInformation& item, const std::array<bool, 4>& isKept) {
    auto options = item.options();
    for (size_t i = 0; i < options.size(); i++) {
        auto& option = options[i];
        if (isKept[i] || option.stat == ITEM_STAT::NONE) continue;
        const ITEM_STAT before = std::exchange(option.stat, ITEM_STAT::NONE); // the old stat may be drawn again
        const auto stats = freeStats(item);
        option.stat = stats.empty() ? before : UtilFunctions::GetRandValue(stats);
        option.value = option.value_01 = 0;
        for (int raises = 0; raises < std::max(option.level, 1); raises++)
            option.value += optionRange(item, option.stat).draw();
        for (int ground = 0; ground < option.level_01; ground++)
            option.value_01 += GameDataTable::Instance().GetGrindingValue(option.stat, ITEM_GRADE::HEROIC);
    }
}

Shared<NewItemInformation> UserDataManagerStandalone::CreateItemNew(ITEM_SET set_type, ITEM_TYPE itemType,
                                                                    ITEM_GRADE grade, int star_rate, int level) {
    auto item = newItem(set_type, itemType, grade, star_rate);
    const auto rule = firstLevel(*item);
    item->main_stat = UtilFunctions::GetRandValue(GameDataTable::Instance().GetAvailableItemStatInfo(itemType, false));
    item->main_value = mainRange(*item).lowest;
    drawOptions(*item, *rule);
    growTo(*item, level);
    return item;
}

// Accessories get `selectedStat` as their main stat, other items as their first option. All options get the highest
// possible value.
Shared<NewItemInformation> UserDataManagerStandalone::CreateItemNewWithEquipmentSelectScroll(
    ITEM_SET set_type, ITEM_TYPE itemType, ITEM_GRADE grade, int star_rate, ITEM_STAT selectedStat, int level) {
    auto item = newItem(set_type, itemType, grade, star_rate);
    const auto rule = firstLevel(*item);
    if (itemType == ITEM_TYPE::NONE)
        refuseMain("[CreateItemNewWithEquipmentSelectScroll]Item create error Main value", rule->Main, *item);
    auto mainStats = GameDataTable::Instance().GetAvailableItemStatInfo(itemType, false);
    const bool choosesMain = isAccessory(itemType);
    if (choosesMain && std::find(mainStats.begin(), mainStats.end(), selectedStat) == mainStats.end())
        throw Error("invalid access");
    if (!choosesMain && mainStats.size() > 1) std::erase(mainStats, selectedStat);
    item->main_stat = choosesMain ? selectedStat : UtilFunctions::GetRandValue(mainStats);
    // For main stats, `highest` can be less than `lowest`. A chosen main stat begins with the greater value.
    const Range main = mainRange(*item);
    item->main_value = choosesMain ? std::max(main.lowest, main.highest) : main.lowest;
    drawOptions(*item, *rule);
    if (!choosesMain && item->opt1_stat != ITEM_STAT::NONE) {
        // If another option already has the chosen stat, it gets the stat of the first option in exchange.
        for (auto& option : item->options())
            if (option.stat == selectedStat) option.stat = item->opt1_stat;
        item->opt1_stat = selectedStat;
    }
    for (auto& option : item->options())
        if (option.stat != ITEM_STAT::NONE) option.value = optionRange(*item, option.stat).highest;
    growTo(*item, level);
    item->bNewItem = true;
    newItemInfo->set(item->id, item);
    return item;
}

} // namespace game
