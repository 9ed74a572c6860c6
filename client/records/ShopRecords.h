#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

ENUM(PACKAGE_PRICE_TYPE, GOLD, CASH, FRIENDSHIP);
ENUM(PACKAGE_STATUS_TYPE, DISPLAY, SOLDOUT, LOCKED);

// An item or rune in a package of the store. Types and stats are texts until PackageItem.h converts them.
struct ShopPackageItemInformation {
    int64_t id = 0;
    int level = 1;
    int exp = 0;
    int star_rate = 1;
    bool bNewItem = false;
    std::string grade;
    std::string itemType;
    std::string main_stat;
    int main_level = 1;
    int main_value = 0;
    std::string opt1_stat;
    int opt1_level = 1;
    int opt1_value = 0;
    int opt1_value_01 = 0;
    std::string opt2_stat;
    int opt2_level = 1;
    int opt2_value = 0;
    int opt2_value_01 = 0;
    std::string opt3_stat;
    int opt3_level = 1;
    int opt3_value = 0;
    int opt3_value_01 = 0;
    std::string opt4_stat;
    int opt4_level = 1;
    int opt4_value = 0;
    int opt4_value_01 = 0;
    std::string set_type;
};

struct ShopPackageInformation {
    REWARD_TYPE type = REWARD_TYPE::NONE;
    Shared<ShopPackageItemInformation> info;
    int id = 0; // used only for heroes: the hero number
    int price = 0;
    PACKAGE_PRICE_TYPE price_type = PACKAGE_PRICE_TYPE::GOLD;
    std::string value0;
    std::string value1;
};

// A slot of the store whose goods change every few hours.
struct ShopItemInformation {
    int package_index = 0;
    Shared<ShopPackageInformation> package;
    PACKAGE_STATUS_TYPE status = PACKAGE_STATUS_TYPE::DISPLAY;
};

struct BuyGoodsInfo {
    struct CheckInfo {
        bool buy_date = false;
        bool level = false;
        bool period = false;
        bool prev = false;
    };
    bool buy_enable = false;
    int buy_count = 0;
    Shared<CheckInfo> checks;
};

// The daily bonus of a product such as MONTHLY, which the player has bought.
struct DailyBonusInfo {
    PRODUCT_TYPE product_type{};
    DateTime bonus_expire;
    DateTime last_receive_date;
    int last_receive_level = 0;

    int BONUS_REMAIN_DAY() const;
    bool BONUS_EXPIRED() const { return BONUS_REMAIN_DAY() < 1; }
    bool BONUS_RECIEVED() const;
};

struct AttendancePackageInformation {
    PRODUCT_TYPE product_type{};
    DateTime opendate;
    DateTime closedate;
};

struct SummonResourceInformation {
    std::vector<int> soul_stones; // red, blue, green, yellow, gray
    int normal_scroll = 0;
    int rare_scroll = 0;
    bool bScrollGet = false;

    static int SOULSTONENAME_TO_INDEX(std::string_view name);
};

struct SummonEventInformation {
    DateTime summonEventStartDate;
    DateTime summonEventEndDate;
    std::string summonEventBannerKey;
    DateTime particularSummonEventStartDate;
    DateTime particularSummonEventEndDate;
    std::string particularSummonEventBannerKey;

    bool IsSummonEvent() const;
    bool IsParticularSummonEvent() const;
};

struct SoulStoneShopInfo {
    int propertyWeek = 0;
    DateTime loginTime;
};

} // namespace game
