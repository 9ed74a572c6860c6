#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ShopRecords.h"
#include "engine/base/Random.h"

namespace game {

static Shared<ShopItemInformation> newGoods(REWARD_TYPE type, int id, int price) {
    auto goods = make<ShopItemInformation>();
    goods->package = make<ShopPackageInformation>();
    goods->package->type = type;
    goods->package->id = id;
    goods->package->price = price;
    return goods;
}

static Shared<ShopPackageItemInformation> newPiece(std::string type, std::string mainStat, int mainValue) {
    auto piece = make<ShopPackageItemInformation>();
    piece->grade = "NORMAL";
    piece->itemType = std::move(type);
    piece->main_stat = std::move(mainStat);
    piece->main_value = mainValue;
    piece->opt1_stat = piece->opt2_stat = piece->opt3_stat = piece->opt4_stat = "NONE";
    return piece;
}

Shared<ShopItemInformation> UserDataManagerStandalone::MakeShopItemInfo() {
    return newGoods(REWARD_TYPE::RARE_SCROLL, 0, 10000);
}

Shared<ShopItemInformation> UserDataManagerStandalone::MakeRandomShopItemInfo() {
    static constexpr REWARD_TYPE types[] = {REWARD_TYPE::HERO, REWARD_TYPE::HERO, REWARD_TYPE::ITEM, REWARD_TYPE::RUNE,
                                            REWARD_TYPE::RUNE};
    const int kind = gameRandom().range(0, 5);
    auto goods = newGoods(types[kind], 7500, 1000);
    auto& info = goods->package->info;
    switch (kind) {
        case 1: goods->status = PACKAGE_STATUS_TYPE::SOLDOUT; break;
        case 2:
            info = newPiece("SWORD", "AtkPoint", 100);
            info->set_type = "SetATK";
            break;
        case 3: info = newPiece("Rune2", "AtkPoint", 100); break;
        case 4: info = newPiece("Rune10", "ITEMUpgrade", 5); break;
    }
    return goods;
}

} // namespace game
