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
    std::string iconName; // empty: the icon of the product type
    PRODUCT_TYPE productType{};
    SHOP_TYPE shopType{};
    int groupType = 0; // tab of the shop
    int sortType = 0;
    std::string openDate;  // start of the sale
    std::string closeDate; // last day of the sale
    std::string openDay;   // weekdays such as "0/6"; 0 is Sunday
    int buyLimit = 0;       // allowed purchases per period
    int buyLimitPeriod = 0; // days
    std::string buyLimitGroup;
    std::string buyLimitPrev;
    int buyLevel = 0;             // lowest player level, 0 for no limit
    int buyLimitLevel = 0;        // highest player level, 0 for no limit
    int buyExposedLimitLevel = 0; // player level at which a bought product disappears from the shop; 0: never
    bool square = false;          // priceValue1 doubles with each purchase
    PRICE_TYPE priceType1{};
    int priceValue1 = 0;
    PRICE_TYPE priceType2{};
    int priceValue2 = 0;
    // Nothing reads the prices in real money and the IDs of the app stores: the game only sells for its own currencies.
    float moneyBuy_Android = 0;
    float moneyBuy_IOS = 0;
    int saleValue = 0;
    bool visibleType = false;
    int GiveValue = 0;
    std::string bonusValue;
    std::string storeKey_Google; // not read either: see moneyBuy_Android
    std::string storeKey_OneStore;
    std::string storeKey_AppStore;

    static std::string GetKey(int Id, PRODUCT_TYPE ProductType);
    std::string KEY() const { return GetKey(id, productType); }
    std::string TextKey(std::string_view ending) const; // `ending`: "_Name", "_Content" and others
    int GetBuyPrice1(int buyCount) const; // the price after `buyCount` purchases
};

// Registers a product that is sold outside the shop. "./play tables" then reports if the table of products lacks it.
//
//     static const SoldByScreen ticket(PRODUCT_TYPE::SOULDUNGEONCOST_1);
class SoldByScreen {
public:
    explicit SoldByScreen(PRODUCT_TYPE type);
    operator PRODUCT_TYPE() const { return type; }
    static const std::vector<PRODUCT_TYPE>& All();

private:
    PRODUCT_TYPE type;
};

// The possible results of a summon product.
struct CShopGachaData {
    PRODUCT_TYPE Type{};
    REWARD_TYPE RewardType{};
    std::vector<int> RewardValues; // hero numbers
};

// The price of an inventory expansion.
struct SlotsData {
    MEMBER_ENUM(SELL_TYPE, NONE, GOLD, CASH)

    int id = 0;
    SLOT_TYPE slotType{};
    int OpneCounter = 0; // number of the purchase, from 1
    SELL_TYPE sellType{};
    int SellPrice = 0;
    int OpenSlots = 0; // number of slots: for heroes, the new total; for other types, only the increase
};

struct CShopCostumeData {
    int id = 0; // CHeroCostumeData::id
    int HeroVnum = 0;
    std::string iconName; // costumes with the same icon are shown in one list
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

// What the player gets and pays for turning a hero of this star rank into soul stones.
struct CSoulStoneProductData {
    int Grade = 0;
    int SoulStoneDrop = 0;
    int NeedGold = 0;
};

} // namespace game
