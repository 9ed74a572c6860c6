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
    auto csv = needTable("shopproductdata");
    eachSoundRow(*csv, [&](int row) {
        auto number = [&](std::string_view column) { return csv->GetDataInt(row, column); };
        auto text = [&](std::string_view column) { return std::string(csv->GetData(row, column)); };
        auto product = make<CProductData>();
        product->id = number("id");
        product->iconName = text("product_icon");
        product->productType = csv->GetDataEnum<PRODUCT_TYPE>(row, "product_type");
        product->shopType = csv->GetDataEnum<SHOP_TYPE>(row, "shop_type");
        product->groupType = number("group_type");
        product->sortType = number("sort_type");
        product->openDate = text("opendate");
        product->closeDate = text("closedate");
        product->openDay = text("openday");
        product->buyLimit = number("buy_limit");
        product->buyLimitPeriod = number("buy_limit_period");
        product->buyLimitGroup = text("buy_limit_group");
        product->buyLimitPrev = text("buy_limit_prev");
        product->buyLevel = number("buy_level");
        product->buyLimitLevel = number("buy_limit_level");
        product->buyExposedLimitLevel = number("buy_exposed_limit_level");
        product->square = csv->GetDataBool(row, "square");
        product->priceType1 = csv->GetDataEnum<PRICE_TYPE>(row, "price_type1");
        product->priceValue1 = number("price_value1");
        product->priceType2 = csv->GetDataEnum<PRICE_TYPE>(row, "price_type2");
        product->priceValue2 = number("price_value2");
        product->moneyBuy_Android = csv->GetDataFloat(row, "moneybuy_android");
        product->moneyBuy_IOS = csv->GetDataFloat(row, "moneybuy_ios");
        product->saleValue = number("sale_value");
        product->visibleType = csv->GetDataBool(row, "visible_type");
        product->storeKey_Google = text("storekey_google");
        product->storeKey_OneStore = text("storekey_onestore");
        product->storeKey_AppStore = text("storekey_appstore");
        product->GiveValue = number("give_value");
        product->bonusValue = text("bonus_value");
        tables->productDatas.push_back(product);
    });
}

Rows<CProductData> GameDataTable::GetProductDatas(SHOP_TYPE shopType) const {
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

std::string CProductData::TextKey(std::string_view ending) const {
    return format("Text_ShopProduct_{0}{1}{2}", shopType == SHOP_TYPE::GUILD ? "G" : "P", id, ending);
}

int CProductData::GetBuyPrice1(int buyCount) const {
    return square ? roundToInt(priceValue1 * std::exp2(buyCount)) : priceValue1; // roundToInt limits the result
}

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
        for (auto& value : split(replaced(csv->GetData(row, "reward_value"), "\"", ","), ','))
            if (!value.empty()) line->RewardValues.push_back(toInt(value));
        tables->shopGachaDatas[line->Type].push_back(line);
    });
}

Rows<CShopGachaData> GameDataTable::GetShopGachaDatas(PRODUCT_TYPE productType) const {
    return tables->shopGachaDatas.valueOr(productType, {});
}

// ---- Inventory expansions ----

void GameDataTable::Initialize_SlotsDataTable() {
    announceLoad(__func__);
    auto csv = needTable("SlotsData");
    eachSoundRow(*csv, [&](int row) {
        auto slots = make<SlotsData>();
        slots->id = csv->GetDataInt(row, "id");
        slots->slotType = csv->GetDataEnum<SLOT_TYPE>(row, "Slot_type");
        slots->OpneCounter = csv->GetDataInt(row, "OpenCounter");
        slots->sellType = csv->GetDataEnum<SlotsData::SELL_TYPE>(row, "Sell_type");
        slots->SellPrice = csv->GetDataInt(row, "SellPrice");
        slots->OpenSlots = csv->GetDataInt(row, "OpenSlot");
        tables->SlotsDatas.push_back(slots);
    });
}

Row<SlotsData> GameDataTable::GetSlotDatas(SLOT_TYPE slotType, int OpenCnt) const {
    Row<SlotsData> last;
    for (auto& slots : tables->SlotsDatas)
        if (slots->slotType == slotType && slots->OpneCounter == OpenCnt) last = slots;
    return last;
}

// ---- Costumes ----

void GameDataTable::Initialize_ShopCostumeDataTable() {
    announceLoad(__func__);
    auto csv = needTable("ShopCostumeData");
    eachSoundRow(*csv, [&](int row) {
        auto offer = make<CShopCostumeData>();
        offer->id = csv->GetDataInt(row, "id");
        offer->HeroVnum = csv->GetDataInt(row, "Heroid");
        offer->iconName = csv->GetData(row, "IconName");
        offer->SortType = csv->GetDataInt(row, "SortType");
        offer->openDate = csv->GetData(row, "OpenDate");
        offer->closeDate = csv->GetData(row, "CloseDate");
        offer->openDay = csv->GetData(row, "OpenDay");
        offer->buyLevel = csv->GetDataInt(row, "BuyLevel");
        offer->moneyBuy_Cash = csv->GetDataInt(row, "Cash");
        offer->moneyBuy_SoulCoin = csv->GetDataInt(row, "SoulCoin");
        offer->saleValue = csv->GetDataInt(row, "SaleValue");
        offer->visibleType = csv->GetDataBool(row, "VisibleType");
        offer->GoodType = csv->GetData(row, "GoodType");
        addFirst(tables->ShopCostumeDatas, offer->id, offer,
                 "[Initialize_ShopCostumeDataTable] Duplicate key (Initialize_ShopCostumeDataTable Vnum:{0})");
    });
}

// The first matching offer of each hero, among those listed and on sale.
template <class F>
static Rows<CShopCostumeData> offersOnSale(const Tables& tables, F fits) {
    Rows<CShopCostumeData> offers;
    for (auto& [id, offer] : tables.ShopCostumeDatas) {
        auto sameHero = [&](auto& other) { return other->HeroVnum == offer->HeroVnum; };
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
Rows<CShopCostumeData> GameDataTable::GetShopCostumeDatas_Type(const std::string& key) const {
    return offersOnSale(*tables, [&](auto& offer) { return offer.iconName == key; });
}
Row<CShopCostumeData> GameDataTable::GetShopCostumeIconName_Sort(int SortType) const {
    auto offers = offersOnSale(*tables, [&](auto& offer) { return offer.SortType == SortType; });
    return offers.empty() ? nullptr : offers[0];
}

Row<CShopCostumeData> GameDataTable::GetShopCostumeData(int id) const {
    auto* offer = tables->ShopCostumeDatas.find(id);
    return offer ? *offer : make<CShopCostumeData>();
}

std::optional<std::string> GameDataTable::GetShopCostumeIconName(int id) const {
    auto* offer = tables->ShopCostumeDatas.find(id);
    return offer ? std::optional((*offer)->iconName) : std::nullopt;
}

Rows<CShopCostumeData> GameDataTable::GetHeroVnumCostum(int vnum) const {
    auto offers = GetShopCostumeAllDatas();
    std::erase_if(offers, [&](auto& offer) { return offer->HeroVnum != vnum; });
    return offers;
}

// ---- Soul stones ----

void GameDataTable::Initialize_SoulStoneProductDatas() {
    announceLoad(__func__);
    auto csv = needTable("SoulStoneProduct");
    eachRow(*csv, [&](int row) {
        auto yield = make<CSoulStoneProductData>();
        yield->Grade = csv->GetDataInt(row, "Grade");
        yield->SoulStoneDrop = csv->GetDataInt(row, "SoulStoneDrop");
        yield->NeedGold = csv->GetDataInt(row, "NeedGold");
        tables->SoulStoneProductTable.add(yield->Grade, yield);
    });
}

Row<CSoulStoneProductData> GameDataTable::GetSoulStoneProductData(int grade) const {
    return tables->SoulStoneProductTable.valueOr(grade, nullptr);
}

} // namespace game
