// The peddler's store with random goods. Its screen takes all payments, except for the price of a refresh.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/SpecialUnits.h"
#include "client/emulation/requests/EmulatedShopRequests.h"
#include "client/model/Money.h"
#include "client/model/StoreSale.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/PackageItem.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"

namespace game {

namespace {
struct Store {
    int openSlots = Constants::STORE_DEFAULT_UNLOCKED_PACKAGE_COUNT;
    std::vector<Shared<ShopItemInformation>> goods; // empty until the first visit
    DateTime refreshDate;

    void Fill(int level); // new goods for a player of this level
    ListOf<ShopItemInformation> Answer() const;
};
} // namespace

static Shared<ShopItemInformation> lockedSlot(int index) {
    auto slot = make<ShopItemInformation>();
    slot->status = PACKAGE_STATUS_TYPE::LOCKED;
    slot->package = make<ShopPackageInformation>();
    slot->package->type = REWARD_TYPE::RARE_SCROLL;
    slot->package->price_type = PACKAGE_PRICE_TYPE::CASH;
    slot->package->price = 50 + 25 * std::max(index - 3, 0);
    return slot;
}

// Returns a dumpling, a cheap hero that gives other heroes experience. Beginners can't afford most other goods.
static Shared<ShopItemInformation> goodsForBeginners() {
    auto dumpling = make<ShopItemInformation>();
    dumpling->package = make<ShopPackageInformation>();
    dumpling->package->type = REWARD_TYPE::HERO;
    dumpling->package->id = dumplingNumber;
    dumpling->package->value0 = "1";
    dumpling->package->value1 = "1";
    dumpling->package->price_type = PACKAGE_PRICE_TYPE::GOLD;
    dumpling->package->price = 1500;
    return dumpling;
}

void Store::Fill(int level) {
    constexpr int lastOfBeginners = 10;
    goods.clear();
    for (int index = 0; index < Constants::STORE_SLOTS_MAX; index++) {
        goods.push_back(index < openSlots ? UserDataManagerStandalone::MakeRandomShopItemInfo() : lockedSlot(index));
        if (index == 0 && level <= lastOfBeginners) goods.back() = goodsForBeginners();
        goods.back()->package_index = index;
    }
    refreshDate = UserDataManager::Now().addHours(Constants::STORE_REFRESH_TIME_H);
}

// Returns copies, since the screen keeps the old goods beside the new ones.
ListOf<ShopItemInformation> Store::Answer() const {
    auto copies = make<std::vector<Shared<ShopItemInformation>>>();
    for (auto& slot : goods) copies->push_back(make<ShopItemInformation>(*slot));
    return copies;
}

Request<DateTime, ListOf<ShopItemInformation>> EmulatedShopRequests::GetShopPackageList(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    co_await WaitForRandom();
    Store& store = State<Store>();
    if (IsDue(store.refreshDate, Constants::STORE_REFRESH_TIME_H)) store.Fill(userinfo->level);
    response(store.refreshDate, store.Answer());
}

Request<DateTime, ListOf<ShopItemInformation>> EmulatedShopRequests::RefreshShopItems(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    co_await WaitForRandom();
    if (!pay(*this, {{REWARD_TYPE::CASH, Constants::STORE_REFRESH_PRICE}})) co_return;
    Store& store = State<Store>();
    store.Fill(userinfo->level);
    response(store.refreshDate, store.Answer());
}

Request<Shared<ShopItemInformation>> EmulatedShopRequests::ShopUnlockSlot(
    Callback<Shared<ShopItemInformation>> response) {
    co_await WaitForRandom();
    Store& store = State<Store>();
    if (store.goods.empty()) store.Fill(userinfo->level);
    if (store.openSlots >= Constants::STORE_SLOTS_MAX) co_return;
    auto goods = MakeRandomShopItemInfo();
    goods->package_index = store.openSlots;
    store.goods.at(static_cast<size_t>(store.openSlots++)) = goods;
    response(make<ShopItemInformation>(*goods));
}

Request<> EmulatedShopRequests::BuyShopItem(int package_index) {
    co_await WaitForRandom();
    const Store& store = State<Store>();
    if (store.goods.empty() || package_index < 0 || package_index >= store.openSlots) co_return;
    ShopItemInformation& goods = *store.goods.at(static_cast<size_t>(package_index));
    if (std::exchange(goods.status, PACKAGE_STATUS_TYPE::SOLDOUT) != PACKAGE_STATUS_TYPE::DISPLAY) co_return;
    storeHasSold();
    const ShopPackageInformation& package = *goods.package;
    if (package.type == REWARD_TYPE::HERO) {
        CreateHero(package.id, toIntOr(package.value0, 3));
    } else if (package.type == REWARD_TYPE::ITEM) {
        const auto item = ToItemInfo(*package.info);
        item->bNewItem = true;
        newItemInfo->set(item->id, item);
    } else if (package.type == REWARD_TYPE::RUNE) {
        const auto rune = ToRuneInfo(*package.info);
        rune->bNewItem = true;
        runeInfo->set(rune->id, rune);
    } else {
        give(*this, package.type, 1);
    }
}

} // namespace game
