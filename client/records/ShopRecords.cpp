/*
 * Registers the fields of the store, bonus and summon records and turns soul stone names into list
 * positions.
 */
#include "client/records/ShopRecords.h"

#include <algorithm>

#include "engine/core/Class.h"

namespace game {

// The names must stay in the order of soul_stones, since the result is an index into that list:
// "soul_stone_green" gives 2. An unknown name gives 0, the same as red.
int SummonResourceInformation::SOULSTONENAME_TO_INDEX(std::string_view name) {
    static constexpr std::string_view names[] = {"soul_stone_red", "soul_stone_blue", "soul_stone_green",
                                                 "soul_stone_yellow", "soul_stone_gray"};
    auto at = std::find(std::begin(names), std::end(names), name);
    return at == std::end(names) ? 0 : static_cast<int>(at - std::begin(names));
}

// converted() in PackageItem.cpp pairs these names with the fields of items, runes and grinders,
// so a name must be spelled the same in both records to be copied. Grade, type, stats and set are
// texts here; an empty one leaves the enum of the new record at its default.
RECORD(ShopPackageItemInformation) {
    FIELDS(id, level, exp, star_rate, bNewItem, grade, itemType, main_stat, main_level, main_value, opt1_stat,
           opt1_level, opt1_value, opt1_value_01, opt2_stat, opt2_level, opt2_value, opt2_value_01, opt3_stat,
           opt3_level, opt3_value, opt3_value_01, opt4_stat, opt4_level, opt4_value, opt4_value_01, set_type);
}
// The item or rune itself is the nested record in info.
RECORD(ShopPackageInformation) { FIELDS(type, info, id, price, price_type, value0, value1); }
RECORD(ShopItemInformation) { FIELDS(package_index, package, status); }
RECORD(BuyGoodsInfo::CheckInfo) { FIELDS(buy_date, level, period, prev); }
RECORD(BuyGoodsInfo) { FIELDS(buy_enable, buy_count, checks); }
RECORD(DailyBonusInfo) { FIELDS(product_type, bonus_expire, last_receive_date, last_receive_level); }
RECORD(AttendancePackageInformation) { FIELDS(product_type, opendate, closedate); }
// soul_stones is one list whose positions carry the colours, so its order matters to whoever fills
// it.
RECORD(SummonResourceInformation) { FIELDS(soul_stones, normal_scroll, rare_scroll, bScrollGet); }
RECORD(SummonEventInformation) {
    FIELDS(summonEventStartDate, summonEventEndDate, summonEventBannerKey, particularSummonEventStartDate,
           particularSummonEventEndDate, particularSummonEventBannerKey);
}
RECORD(SoulStoneShopInfo) { FIELDS(propertyWeek, loginTime); }

} // namespace game
