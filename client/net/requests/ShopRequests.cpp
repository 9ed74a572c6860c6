// Purchases with in-game currencies, and the daily bonuses of packages.
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/model/StoreSale.h"
#include "client/model/requests/AccountRequests.h"
#include "client/net/Ask.h"
#include "client/net/BuyResourceResult.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/PackageItem.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"

namespace game {
namespace {

struct ShopPackageListResult : DefaultResult {
    DateTime refresh_at = UserDataManager::Now().addHours(Constants::STORE_REFRESH_TIME_H);
    ListOf<ShopItemInformation> packages = blank;
};
struct ShopBuyResult : DefaultResult {
    Shared<RewardInformation> result = blank;
};
struct ShopSlotUnlockResult : DefaultResult {
    Shared<ShopItemInformation> package;
};
struct MileageRewardResult : DefaultResult {
    int newMileage = 0;
};
struct LimitedGoodsResult : DefaultResult {
    OrderedMap<std::string, Shared<BuyGoodsInfo>> limitedGoodsInfo; // by product
    std::vector<Shared<AttendanceProductStatusInfo>> attendance_status;
    std::vector<Shared<AttendancePackageInformation>> attendance_product_with_date;
};
struct DailyBonusResult : DefaultResult {
    struct RewardInfo {
        int CASH = 0; // already included in the answer's cash
        int DUNGEON_COST = 0;
    };
    Shared<DailyBonusInfo> daily_bonus_info;
    RewardInfo reward;
};

} // namespace

// ---- The peddler's store. After a refusal its screen sends the request again in six hours. ----

static bool isReadable(const ShopPackageInformation& package) {
    const GameDataTable& tables = GameDataTable::Instance();
    try {
        if (package.type == REWARD_TYPE::ITEM) return tables.Knows(*ToItemInfo(*package.info));
        if (package.type == REWARD_TYPE::RUNE) return tables.Knows(*ToRuneInfo(*package.info));
        CharacterInformation hero;
        hero.vnum = package.id;
        return package.type != REWARD_TYPE::HERO || tables.Knows(hero);
    } catch (const Error&) {
        return false;
    }
}

// Marks a slot of the store as sold out if it has no goods, or goods that this client does not know. A locked slot only
// has a price: its goods come when the player unlocks it.
static void markIfSoldOut(ShopItemInformation& slot) {
    if (slot.package && (slot.status == PACKAGE_STATUS_TYPE::LOCKED || isReadable(*slot.package))) return;
    if (slot.status != PACKAGE_STATUS_TYPE::SOLDOUT)
        log::warning("The store offers nothing that is known at its place {0}", slot.package_index);
    slot.status = PACKAGE_STATUS_TYPE::SOLDOUT;
    slot.package = make<ShopPackageInformation>();
}
static const ListOf<ShopItemInformation>& withSoldOutMarked(const ListOf<ShopItemInformation>& slots) {
    for (auto& slot : *slots) markIfSoldOut(*slot);
    return slots;
}

Request<DateTime, ListOf<ShopItemInformation>> NetworkShopRequests::GetShopPackageList(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    auto answer = co_await Ask<ShopPackageListResult>(NetworkForm("getShopPackages"));
    if (!answer->r) {
        Refused(*answer);
        co_return response(Now().addHours(Constants::STORE_REFRESH_TIME_H), nullptr);
    }
    response(answer->refresh_at, withSoldOutMarked(answer->packages));
}

Request<DateTime, ListOf<ShopItemInformation>> NetworkShopRequests::RefreshShopItems(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    auto answer = co_await Ask<ShopPackageListResult>(NetworkForm("refreshShopPackages"));
    if (!answer->r) {
        Refused(*answer);
        co_return response(Now().addHours(Constants::STORE_REFRESH_TIME_H), nullptr);
    }
    response(answer->refresh_at, withSoldOutMarked(answer->packages));
}

Request<Shared<ShopItemInformation>> NetworkShopRequests::ShopUnlockSlot(
    Callback<Shared<ShopItemInformation>> response) {
    auto answer = co_await Ask<ShopSlotUnlockResult>(NetworkForm("unlockShopPackageSlot"));
    if (!answer->r) co_return Refused(*answer);
    if (answer->package) markIfSoldOut(*answer->package);
    response(answer->package);
}

Request<> NetworkShopRequests::BuyShopItem(int package_index) {
    NetworkForm form("buyShopPackage");
    form.AddField("package_index", package_index);
    auto answer = co_await Ask<ShopBuyResult>(form);
    if (!answer->r) co_return Refused(*answer);
    storeHasSold();
    GiveRewardToUser(*answer->result);
    co_await account().UpdateInfo();
}

// ---- Products ----

Request<bool> NetworkShopRequests::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess, std::string costume) {
    NetworkForm form("buyResource");
    form.AddField("type", type);
    if (!costume.empty()) form.AddField("option", costume);
    auto answer = co_await Ask<BuyResourceResult>(form);
    if (answer->r) ApplyResult(*answer, type, costume);
    else Refused(*answer);
    responseSuccess(answer->r);
}

Request<bool> NetworkShopRequests::MileageGoodGet(Callback<bool> response) {
    auto answer = co_await Ask<MileageRewardResult>(NetworkForm("requestMileageReward"));
    if (answer->r) userinfo->MileagePoint = answer->newMileage;
    else Refused(*answer);
    response(answer->r);
}

Request<> NetworkShopRequests::GetLimitedGoodsInfo() {
    auto answer = co_await Ask<LimitedGoodsResult>(NetworkForm("getLimitedGoodsInfo"));
    if (!answer->r) co_return;
    SetLimitedGoodsInfo(answer->limitedGoodsInfo);
    attendanceProductsInformation.clear();
    for (auto& status : answer->attendance_status) {
        if (attendanceProductsInformation.contains(status->product_type))
            log::error("Duplicated attendance product[{0}] info.", enumText(status->product_type));
        else attendanceProductsInformation.set(status->product_type, status);
    }
    attendancePackageInformation.clear();
    for (auto& package : answer->attendance_product_with_date)
        attendancePackageInformation.set(package->product_type, package);
}

Request<bool, int> NetworkShopRequests::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    NetworkForm form("shop/getDailyBonusInfo");
    form.AddField("type", type);
    auto answer = co_await Ask<DailyBonusResult>(form);
    if (!answer->r) {
        MessageBox::Tell(answer->e);
        co_return;
    }
    if (auto& bonus = answer->daily_bonus_info) dailyBonusInformation.set(bonus->product_type, bonus);
    if (type == PRODUCT_TYPE::MONTHLYKEY) {
        grow(userinfo->dungeonCost, answer->reward.DUNGEON_COST);
        response(true, answer->reward.DUNGEON_COST);
    } else if (type == PRODUCT_TYPE::MONTHLY || type == PRODUCT_TYPE::MONTHLY_2) {
        response(true, answer->reward.CASH);
    }
}

RECORD_FROM(ShopPackageListResult, DefaultResult) { FIELDS(refresh_at, packages); }
RECORD_FROM(ShopBuyResult, DefaultResult) { FIELDS(result); }
RECORD_FROM(ShopSlotUnlockResult, DefaultResult) { FIELDS(package); }
RECORD_FROM(MileageRewardResult, DefaultResult) { FIELDS(newMileage); }
RECORD_FROM(LimitedGoodsResult, DefaultResult) {
    FIELDS(limitedGoodsInfo, attendance_status, attendance_product_with_date);
}
RECORD(DailyBonusResult::RewardInfo) { FIELDS(CASH, DUNGEON_COST); }
RECORD_FROM(DailyBonusResult, DefaultResult) { FIELDS(daily_bonus_info, reward); }

} // namespace game
