#include "client/data/GameDataTable.h"
#include "client/data/Mixing.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/NewItemInformation.h"
#include "client/records/PackageItem.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "engine/base/Random.h"

namespace game {

static Shared<ShopItemInformation> newGoods(REWARD_TYPE type, PACKAGE_PRICE_TYPE currency, int price) {
    auto goods = make<ShopItemInformation>();
    goods->package = make<ShopPackageInformation>();
    goods->package->type = type;
    goods->package->price_type = currency;
    goods->package->price = price;
    return goods;
}

Shared<ShopItemInformation> UserDataManagerStandalone::MakeShopItemInfo() {
    switch (gameRandom().range(0, 3)) {
        case 0: return newGoods(REWARD_TYPE::RARE_SCROLL, PACKAGE_PRICE_TYPE::CASH, 60);
        case 1: return newGoods(REWARD_TYPE::RARE_SCROLL, PACKAGE_PRICE_TYPE::GOLD, 150000);
        default: return newGoods(REWARD_TYPE::NORMAL_SCROLL, PACKAGE_PRICE_TYPE::FRIENDSHIP, 50);
    }
}

static Shared<ShopItemInformation> heroGoods() {
    const int stars = gameRandom().range(0, 5) == 0 ? 4 : 3;
    auto goods = stars == 4 ? newGoods(REWARD_TYPE::HERO, PACKAGE_PRICE_TYPE::CASH, 250)
                            : newGoods(REWARD_TYPE::HERO, PACKAGE_PRICE_TYPE::GOLD, 120000);
    const auto hero = UtilFunctions::GetRandValue(GameDataTable::Instance().GetSelectHeroData(stars));
    if (!hero) return nullptr;
    goods->package->id = hero->vnum;
    goods->package->value0 = std::to_string(stars);
    goods->package->value1 = "1";
    return goods;
}

Shared<ShopItemInformation> UserDataManagerStandalone::MakeRandomShopItemInfo() {
    Random& random = gameRandom();
    const int kind = random.range(0, 5);
    const int grade = random.range(1, 4); // NORMAL to RARE
    if (kind == 0)
        if (auto hero = heroGoods()) return hero;
    if (kind == 1 || kind == 2) {
        const int stars = random.range(2, 6);
        auto goods = newGoods(REWARD_TYPE::ITEM, PACKAGE_PRICE_TYPE::GOLD, 5000 * grade * grade * stars * stars);
        goods->package->info = ToPackage(*CreateItemNew(static_cast<ITEM_SET>(random.range(1, 11)),
                                                        static_cast<ITEM_TYPE>(random.range(1, 7)),
                                                        static_cast<ITEM_GRADE>(grade), stars, 1));
        goods->package->info->bNewItem = false; // goods are marked as new when the player buys them
        return goods;
    }
    if (kind == 3) {
        auto goods = newGoods(REWARD_TYPE::RUNE, PACKAGE_PRICE_TYPE::GOLD, 25000 * grade * grade);
        goods->package->info =
            ToPackage(*CreateNewRune(static_cast<RUNE_TYPE>(random.range(1, 11)), static_cast<RUNE_GRADE>(grade), 1));
        goods->package->info->bNewItem = false;
        return goods;
    }
    return MakeShopItemInfo();
}

} // namespace game
