#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct CProductData {
    using PRODUCT_TYPE = game::PRODUCT_TYPE;
    using SHOP_TYPE = game::SHOP_TYPE;
    using PRICE_TYPE = game::PRICE_TYPE;

    int id = 0;
    std::string iconName; // empty: that of its type
    PRODUCT_TYPE productType{};
    SHOP_TYPE shopType{};
    int groupType = 0; // the tab of the shop
    int sortType = 0;
    std::string openDate;  // first moment of the sale
    std::string closeDate; // last day
    std::string openDay;   // weekdays, from 0 for Sunday, with "/" between
    int buyLimit = 0;       // purchases
    int buyLimitPeriod = 0; // within so many days
    std::string buyLimitGroup;
    std::string buyLimitPrev;
    int buyLevel = 0;             // lowest player level, 0 for any
    int buyLimitLevel = 0;        // highest
    int buyExposedLimitLevel = 0; // from here on it is hidden once it was bought
    bool square = false;          // the first price doubles with every purchase
    PRICE_TYPE priceType1{};
    int priceValue1 = 0;
    PRICE_TYPE priceType2{};
    int priceValue2 = 0;
    float moneyBuy_Android = 0;
    float moneyBuy_IOS = 0;
    int saleValue = 0;
    bool visibleType = false;
    int GiveValue = 0;
    std::string bonusValue;
    std::string storeKey_Google;
    std::string storeKey_OneStore;
    std::string storeKey_AppStore;

    static std::string GetKey(int Id, PRODUCT_TYPE ProductType);
    std::string KEY() const { return GetKey(id, productType); }
    int GetBuyPrice1(int buyCount) const; // after so many purchases
};

// What a summon may bring.
struct CShopGachaData {
    PRODUCT_TYPE Type{};
    REWARD_TYPE RewardType{};
    std::vector<int> RewardValues; // hero numbers, for heroes
};

// The price of extending an inventory.
struct SlotsData {
    MEMBER_ENUM(SELL_TYPE, NONE, GOLD, CASH)

    int id = 0;
    SLOT_TYPE slotType{};
    int OpneCounter = 0; // which extension, from 1
    SELL_TYPE sellType{};
    int SellPrice = 0;
    int OpenSlots = 0; // that there are then
};

// A costume on offer.
struct CShopCostumeData {
    int id = 0; // of the costume
    int HeroVnum = 0;
    std::string iconName; // also its category
    int SortType = 0;
    std::string openDate;
    std::string closeDate;
    std::string openDay;
    int buyLevel = 0;
    int moneyBuy_Cash = 0;
    int moneyBuy_SoulCoin = 0;
    int saleValue = 0;
    bool visibleType = false;
    std::string GoodType;
};

// What a hero of a star rank becomes when its soul stones are extracted.
struct CSoulStoneProductData {
    int Grade = 0;
    int SoulStoneDrop = 0;
    int NeedGold = 0;
};

} // namespace game
