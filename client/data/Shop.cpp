/*
 * Loads the tables of shop products, summon results, inventory expansions, costume offers and soul
 * stone yields, and answers look-ups in them. The Initialize_ methods fill the shared Tables
 * object and the getters read it, so a getter that runs before its table is loaded finds nothing.
 * Filters work on copies of the row lists and leave the tables as loaded. A failed look-up gives
 * an empty list, null, an empty optional or, for GetShopCostumeData, a blank record. The RECORD
 * blocks tie columns to fields, including those whose names differ.
 */
#include "client/data/Shop.h"

#include <algorithm>
#include <cmath>

#include "client/data/Tables.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

// ---- Products ----

void GameDataTable::Initialize_ProductDataTable() {
    announceLoad(__func__);
    eachRecord<CProductData>(*needTable("shopproductdata"),
                             [&](auto product) { tables->productDatas.push_back(product); });
}

Rows<CProductData> GameDataTable::GetProductDatas(SHOP_TYPE shopType) const {
    // The filter erases from this copy of the list; working on the table itself would remove
    // products for later callers.
    auto products = tables->productDatas;
    std::erase_if(products, [&](auto& product) { return product->shopType != shopType; });
    return products;
}

Rows<CProductData> GameDataTable::FindProductByProductType(PRODUCT_TYPE type) const {
    auto products = tables->productDatas;
    std::erase_if(products, [&](auto& product) { return product->productType != type; });
    return products;
}

std::string CProductData::GetKey(int Id, PRODUCT_TYPE ProductType) {
    return std::to_string(Id) + "_" + enumText(ProductType);
}

// Guild products have their own prefix, so product 12 with "_Name" gives Text_ShopProduct_G12_Name
// in the guild shop and Text_ShopProduct_P12_Name elsewhere.
std::string CProductData::TextKey(std::string_view ending) const {
    return format("Text_ShopProduct_{0}{1}{2}", shopType == SHOP_TYPE::GUILD ? "G" : "P", id, ending);
}

int CProductData::GetBuyPrice1(int buyCount) const {
    // With `square`, a base price of 50 is 50 for the first purchase (buyCount 0) and 50 * 2^3 =
    // 400 after three purchases.
    return square ? roundToInt(priceValue1 * std::exp2(buyCount)) : priceValue1;
}

// The list lives inside a function so that it exists as soon as the first SoldByScreen is
// constructed, whatever the order in which source files initialise their static objects.
static std::vector<PRODUCT_TYPE>& soldByScreens() {
    static std::vector<PRODUCT_TYPE> types;
    return types;
}
SoldByScreen::SoldByScreen(PRODUCT_TYPE type) : type(type) { soldByScreens().push_back(type); }
const std::vector<PRODUCT_TYPE>& SoldByScreen::All() { return soldByScreens(); }

// ---- Summons ----

void GameDataTable::Initialize_ShopGachaDataTable() {
    announceLoad(__func__);
    auto csv = needTable("gachaProto");
    eachSoundRow(*csv, [&](int row) {
        auto line = make<CShopGachaData>();
        line->Type = csv->GetDataEnum<PRODUCT_TYPE>(row, "type");
        line->RewardType = csv->GetDataEnum<REWARD_TYPE>(row, "reward_type");
        // Quotes become commas before the split, and the empty pieces that this leaves are
        // skipped: "101,102" in quotes turns into ,101,102, and yields 101 and 102.
        for (auto& value : split(replaced(csv->GetData(row, "reward_value"), "\"", ","), ','))
            if (!value.empty()) line->RewardValues.push_back(toInt(value));
        // Several rows may share a product type; they add up to its list of possible results.
        tables->shopGachaDatas[line->Type].push_back(line);
    });
}

Rows<CShopGachaData> GameDataTable::GetShopGachaDatas(PRODUCT_TYPE productType) const {
    return tables->shopGachaDatas.valueOr(productType, {});
}

// ---- Inventory expansions ----

void GameDataTable::Initialize_SlotsDataTable() {
    announceLoad(__func__);
    eachRecord<SlotsData>(*needTable("SlotsData"), [&](auto slots) { tables->SlotsDatas.push_back(slots); });
}

Row<SlotsData> GameDataTable::GetSlotDatas(SLOT_TYPE slotType, int OpenCnt) const {
    // The loop runs to the end, so the last of several matching rows wins. Without a match the
    // result is null.
    Row<SlotsData> last;
    for (auto& slots : tables->SlotsDatas)
        if (slots->slotType == slotType && slots->OpneCounter == OpenCnt) last = slots;
    return last;
}

// ---- Costumes ----

void GameDataTable::Initialize_ShopCostumeDataTable() {
    announceLoad(__func__);
    eachRecord<CShopCostumeData>(*needTable("ShopCostumeData"), [&](auto offer) {
        addFirst(tables->ShopCostumeDatas, offer->id, offer,
                 "[Initialize_ShopCostumeDataTable] Duplicate key (Initialize_ShopCostumeDataTable Vnum:{0})");
    });
}

// Of the costumes on sale that pass `fits`, returns the first one for each hero.
template <class F>
static Rows<CShopCostumeData> offersOnSale(const Tables& tables, F fits) {
    Rows<CShopCostumeData> offers;
    for (auto& [id, offer] : tables.ShopCostumeDatas) {
        auto sameHero = [&](auto& other) { return other->HeroVnum == offer->HeroVnum; };
        // Just the offers already accepted count as sameHero, so a hidden or expired costume does
        // not block a later one of the same hero.
        if (offer->visibleType && fits(*offer) && std::none_of(offers.begin(), offers.end(), sameHero) &&
            GameDataTable::Instance().IsSellTime(offer))
            offers.push_back(offer);
    }
    return offers;
}

Rows<CShopCostumeData> GameDataTable::GetShopCostumeAllDatas() const { return rowsOf(tables->ShopCostumeDatas); }
Rows<CShopCostumeData> GameDataTable::GetShopCostumeDatas() const {
    return offersOnSale(*tables, [](auto&) { return true; });
}
// `key` is an icon name. It is tested before the check for one offer per hero, so a hero whose
// first offer has another icon can still appear with a later one.
Rows<CShopCostumeData> GameDataTable::GetShopCostumeDatas_Type(const std::string& key) const {
    return offersOnSale(*tables, [&](auto& offer) { return offer.iconName == key; });
}
Row<CShopCostumeData> GameDataTable::GetShopCostumeIconName_Sort(int SortType) const {
    auto offers = offersOnSale(*tables, [&](auto& offer) { return offer.SortType == SortType; });
    return offers.empty() ? nullptr : offers[0];
}

// An unknown id gives a new record with default values instead of null, so callers recognise it by
// id 0.
Row<CShopCostumeData> GameDataTable::GetShopCostumeData(int id) const {
    auto* offer = tables->ShopCostumeDatas.find(id);
    return offer ? *offer : make<CShopCostumeData>();
}

// The empty optional tells an unknown id from a costume whose icon name is empty.
std::optional<std::string> GameDataTable::GetShopCostumeIconName(int id) const {
    auto* offer = tables->ShopCostumeDatas.find(id);
    return offer ? std::optional((*offer)->iconName) : std::nullopt;
}

// Unlike GetShopCostumeDatas, this ignores visibleType and the sale period and can return several
// costumes of the hero.
Rows<CShopCostumeData> GameDataTable::GetHeroVnumCostum(int vnum) const {
    auto offers = GetShopCostumeAllDatas();
    std::erase_if(offers, [&](auto& offer) { return offer->HeroVnum != vnum; });
    return offers;
}

// ---- Soul stones ----

void GameDataTable::Initialize_SoulStoneProductDatas() {
    announceLoad(__func__);
    eachRecord<CSoulStoneProductData>(*needTable("SoulStoneProduct"),
                                      [&](auto yield) { tables->SoulStoneProductTable.add(yield->Grade, yield); });
}

// Null for a star rank that has no row.
Row<CSoulStoneProductData> GameDataTable::GetSoulStoneProductData(int grade) const {
    return tables->SoulStoneProductTable.valueOr(grade, nullptr);
}

RECORD(CProductData) {
    FIELDS(id, productType, shopType, groupType, sortType, openDate, closeDate, openDay, buyLimit, buyLimitPeriod,
           buyLimitGroup, buyLimitPrev, buyLevel, buyLimitLevel, buyExposedLimitLevel, square, priceType1, priceValue1,
           priceType2, priceValue2, moneyBuy_Android, moneyBuy_IOS, saleValue, visibleType, storeKey_Google,
           storeKey_OneStore, storeKey_AppStore, GiveValue, bonusValue);
    // This column and the ones passed to `to.field` below are named differently from their fields;
    // renaming such a field leaves the table format unchanged.
    to.field("product_icon", &Self::iconName);
}
RECORD(SlotsData) {
    FIELDS(id, slotType, sellType, SellPrice);
    to.field("OpenCounter", &Self::OpneCounter);
    to.field("OpenSlot", &Self::OpenSlots);
}
RECORD(CShopCostumeData) {
    FIELDS(id, iconName, SortType, openDate, closeDate, openDay, buyLevel, saleValue, visibleType, GoodType);
    to.field("Heroid", &Self::HeroVnum);
    to.field("Cash", &Self::moneyBuy_Cash);
    to.field("SoulCoin", &Self::moneyBuy_SoulCoin);
}
RECORD(CSoulStoneProductData) { FIELDS(Grade, SoulStoneDrop, NeedGold); }

} // namespace game
