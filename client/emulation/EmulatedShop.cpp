#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"

namespace game {

// ---- The random goods store ----

static constexpr int shopSlots = 12;

static Shared<ShopItemInformation> lockedGoods() {
    auto goods = make<ShopItemInformation>();
    goods->status = PACKAGE_STATUS_TYPE::LOCKED;
    goods->package = make<ShopPackageInformation>();
    goods->package->type = REWARD_TYPE::HERO;
    goods->package->id = 7500;
    goods->package->price = 1000;
    return goods;
}

Request<DateTime, ListOf<ShopItemInformation>> UserDataManagerStandalone::GetShopPackageList(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    co_await WaitForRandom();
    if (!shopPackageList) {
        shopPackageList = make<std::vector<Shared<ShopItemInformation>>>();
        for (int index = 0; index < std::max(shopPackageListMaxSlot, shopSlots); index++) {
            auto goods = index < shopPackageListMaxSlot ? MakeRandomShopItemInfo() : lockedGoods();
            goods->package_index = index;
            shopPackageList->push_back(goods);
        }
    }
    response(Now().addHours(6), shopPackageList);
}

Request<DateTime, ListOf<ShopItemInformation>> UserDataManagerStandalone::RefreshShopItems(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    co_await WaitForRandom();
    shopPackageList = make<std::vector<Shared<ShopItemInformation>>>();
    for (int index = 0; index < shopPackageListMaxSlot; index++) {
        shopPackageList->push_back(MakeShopItemInfo());
        shopPackageList->back()->package_index = index;
    }
    response(Now().addHours(6), shopPackageList);
}

Request<Shared<ShopItemInformation>> UserDataManagerStandalone::ShopUnlockSlot(
    Callback<Shared<ShopItemInformation>> response) {
    if (!shopPackageList) co_await GetShopPackageList({});
    co_await WaitForRandom();
    auto goods = MakeShopItemInfo();
    goods->package_index = shopPackageListMaxSlot++;
    const size_t index = static_cast<size_t>(goods->package_index);
    if (index < shopPackageList->size()) shopPackageList->at(index) = goods;
    else shopPackageList->push_back(goods); // a refreshed list has no locked slots
    response(goods);
}

Request<> UserDataManagerStandalone::BuyShopItem(int package_index) {
    co_await WaitForRandom();
    if (!shopPackageList || package_index < 0 || package_index >= static_cast<int>(shopPackageList->size())) co_return;
    shopPackageList->at(static_cast<size_t>(package_index))->status = PACKAGE_STATUS_TYPE::SOLDOUT;
}

Request<bool> UserDataManagerStandalone::MileageGoodGet(Callback<bool> response) {
    co_await WaitForRandom();
    switch (userinfo->MILEAGE_GRADE()) {
        case REWARD_GRADE::NONE: co_return response(false);
        case REWARD_GRADE::RARE: userinfo->MileagePoint -= 1000; break;
        case REWARD_GRADE::HERO: userinfo->MileagePoint -= 4000; break;
        case REWARD_GRADE::LEGEND: userinfo->MileagePoint -= 7000; break;
    }
    response(true);
}

// ---- Products ----

Request<> UserDataManagerStandalone::GetLimitedGoodsInfo() {
    co_await WaitForRandom();
    const std::string lastTime = "LastUpdatedLimitedGoodsDate";
    auto offer = [this](PRODUCT_TYPE type, bool enable) {
        auto goods = make<BuyGoodsInfo>();
        goods->buy_enable = enable;
        limitedGoodsInformation.set(type, goods);
    };
    if (!limitedGoodsInformation.empty() && UtilFunctions::CheckAnotherWeek(lastTime)) {
        offer(PRODUCT_TYPE::PACKAGE_EQUIPMENT1, true);
        offer(PRODUCT_TYPE::PACKAGE_EQUIPMENT2, true);
    }
    if (!limitedGoodsInformation.empty() && UtilFunctions::CheckAnotherMonth(lastTime)) {
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL1, true);
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL2, false); // each opens the next
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL3, false);
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL4, false);
    }
    if (!limitedGoodsInformation.contains(PRODUCT_TYPE::GUERRILLACOST_1)) offer(PRODUCT_TYPE::GUERRILLACOST_1, true);

    auto package = make<AttendancePackageInformation>();
    package->product_type = PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1;
    package->opendate = Today().addDays(-1);
    package->closedate = Today().addDays(6).addSeconds(-1);
    attendancePackageInformation = {{package->product_type, package}};
    UtilFunctions::StoreNowDateTime(lastTime);
}

Request<bool, int> UserDataManagerStandalone::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    co_await NotEmulated("GetDailyBonusInfo");
}

void UserDataManagerStandalone::BuyCostume(int offerId) {
    auto offer = GameDataTable::Instance().GetShopCostumeData(offerId);
    userinfo->cash -= offer->moneyBuy_Cash;
    userinfo->soulcoin -= offer->moneyBuy_SoulCoin;
    costumeInfos->push_back(make<CostumeInformation>(CostumeInformation{offer->id}));
}

Request<bool> UserDataManagerStandalone::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess,
                                                     std::string optional) {
    if (PRODUCT_TYPE::GUILD_SKILLMON_1 <= type && type <= PRODUCT_TYPE::GUILD_RANDOM_BOX)
        co_return responseSuccess(co_await BuyGuildShopGoods(type));
    co_await WaitForRandom();
    UserInfo& user = *userinfo;
    auto addDoubleExperience = [&](int minutes) {
        user.exp_bonus_expire = (Now() + user.EXP_REMAIN_TIME()).addMinutes(minutes);
    };
    auto setLimit = [&](bool enable, int count) {
        limitedGoodsInformation.set(type, make<BuyGoodsInfo>(BuyGoodsInfo{enable, count}));
    };
    switch (type) {
        case PRODUCT_TYPE::KEY_100:
            user.dungeonCost += 100;
            user.cash -= 60;
            break;
        case PRODUCT_TYPE::KEY_FRIEND_50:
            user.dungeonCost += 50;
            user.friendshipScore -= 500;
            break;
        case PRODUCT_TYPE::ARENA_MAX:
            user.arenaCost = Constants::MAX_ARENA_COST(user.level);
            user.cash -= 30;
            break;
        case PRODUCT_TYPE::GOLD_70000: user.gold += 70000; break;
        case PRODUCT_TYPE::GOLD_150000: user.gold += 150000; break;
        case PRODUCT_TYPE::GOLD_505000: user.gold += 505000; break;
        case PRODUCT_TYPE::GOLD_1020000: user.gold += 1020000; break;
        case PRODUCT_TYPE::EXPX2_1440: addDoubleExperience(1440); break;
        case PRODUCT_TYPE::EXPX2_4320: addDoubleExperience(4320); break;
        case PRODUCT_TYPE::EXPX2_10080: addDoubleExperience(10080); break;
        case PRODUCT_TYPE::SUMMON_5STAR:
            user.soulcoin -= 7000;
            setLimit(false, 1);
            break;
        case PRODUCT_TYPE::SKILLMON_HONOR_1:
            user.honor -= 2000;
            setLimit(false, 1);
            break;
        case PRODUCT_TYPE::SOULHERO: user.soulcoin -= 100; break;
        case PRODUCT_TYPE::SELECT_SUMMON_4STAR:
            user.soulcoin -= 300;
            setLimit(false, 1);
            break;
        case PRODUCT_TYPE::SELECT_SUMMON_5STAR:
            user.soulcoin -= 10000;
            setLimit(false, 1);
            break;
        case PRODUCT_TYPE::GUERRILLACOST_1:
            user.guerillaCost = Constants::MAX_GUERILLA_COST;
            user.cash -= 300;
            setLimit(true, 0);
            break;
        case PRODUCT_TYPE::SOULDUNGEONCOST_1:
            user.soulDungeonCost++;
            user.cash -= 100;
            break;
        case PRODUCT_TYPE::FIRE_GHOSTNASSER:
        case PRODUCT_TYPE::WATER_GHOSTNASSER:
        case PRODUCT_TYPE::FOREST_GHOSTNASSER:
        case PRODUCT_TYPE::DARK_GHOSTNASSER:
        case PRODUCT_TYPE::LIGHT_GHOSTNASSER:
            user.honor -= 300;
            if (auto* bought = limitedGoodsInformation.find(type)) (*bought)->buy_count++;
            else setLimit(true, 1);
            break;
        case PRODUCT_TYPE::COSTUME: BuyCostume(toIntOr(optional, 0)); break;
        default: break;
    }
    responseSuccess(true);
}

// ---- Inventory slots ----

Request<bool> UserDataManagerStandalone::BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) {
    co_await WaitForRandom();
    UserInfo& user = *userinfo;
    struct {
        SLOT_TYPE type;
        int slots, limit;
        int& purchases;
    } const kinds[] = {{SLOT_TYPE::STORE, user.STORE_SLOTS(), 11, user.storeSlotBuyCount},
                       {SLOT_TYPE::HERO, user.HERO_SLOTS(), 499, user.heroSlotBuyCount},
                       {SLOT_TYPE::ITEM, user.ITEM_SLOTS(), 299, user.itemSlotBuyCount},
                       {SLOT_TYPE::GRINDER, user.GRINDER_SLOTS(), 99, user.grinderSlotBuyCount},
                       {SLOT_TYPE::RUNE, user.RUNE_SLOTS(), 199, user.runeSlotBuyCount}};
    for (auto& kind : kinds) {
        if (kind.type != slotType || kind.slots > kind.limit) continue;
        auto row = GameDataTable::Instance().GetSlotDatas(slotType, kind.purchases + 1);
        if (!row) break;
        int free = 0;
        int& money = row->sellType == SlotsData::SELL_TYPE::CASH   ? user.cash
                     : row->sellType == SlotsData::SELL_TYPE::GOLD ? user.gold
                                                                   : free;
        const int price = row->sellType == SlotsData::SELL_TYPE::NONE ? 0 : row->SellPrice;
        if (money < price) break;
        money -= price;
        kind.purchases++;
        co_return responseSuccess(true);
    }
    responseSuccess(false);
}

} // namespace game
