#include "client/items/RewardIcon.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/data/Runes.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Text.h"

namespace game {

template <class Box>
static Row<Box> find(const Rows<Box>& boxes, const std::string& id) {
    const auto box = std::ranges::find(boxes, toIntOr(id, 0), [](auto& one) { return one->id; });
    return box == boxes.end() ? nullptr : *box;
}

Row<CItemPerData> ItemBox(const std::string& id) { return find(GameDataTable::Instance().GetItemPerDatas(), id); }

std::string ItemIcon(ITEM_TYPE type, int star, ITEM_GRADE grade) {
    // Uses the icon of the reward that lets the player choose such an item, for example SELECT_ITEM_SWORD.
    const auto piece = tryEnum<REWARD_TYPE>("SELECT_ITEM_" + enumText(type));
    return piece ? GameDataTable::Instance().GetRewardIconPath(*piece, std::to_string(star), enumText(grade), false)
                 : "";
}

// Returns the fallback if `read` throws. A newer server may give rewards that the tables of this version lack, or write
// their values in another way.
template <class T>
static T orElse(T fallback, auto read) {
    try {
        return read();
    } catch (const Error&) {
        return fallback;
    }
}

std::string RewardIcon(REWARD_TYPE type, const std::string& value0, const std::string& value1, bool bMail) {
    const auto& tables = GameDataTable::Instance();
    if (type == REWARD_TYPE::ITEM && !ItemBox(value1))
        return ItemIcon(tryEnum<ITEM_TYPE>(value0).value_or(ITEM_TYPE::NONE), 1, ITEM_GRADE::NORMAL);
    if (type == REWARD_TYPE::RUNE && !find(tables.GetRunePerDatas(), value1)) {
        RuneInformation rune;
        rune.itemType = tryEnum<RUNE_TYPE>(value0).value_or(RUNE_TYPE::Rune1);
        rune.grade = RUNE_GRADE::NORMAL;
        return rune.ICON_PATH();
    }
    const std::string icon =
        orElse(std::string(), [&] { return tables.GetRewardIconPath(type, value0, value1, bMail); });
    return icon.empty() && type != REWARD_TYPE::NONE ? "Skill/riddle" : icon;
}

int RewardCount(REWARD_TYPE type, const std::string& value0, const std::string& value1) {
    return orElse(0, [&] { return GameDataTable::Instance().GetRewardAmount(type, value0, value1); });
}

} // namespace game
