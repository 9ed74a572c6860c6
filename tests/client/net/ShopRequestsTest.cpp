#include <gtest/gtest.h>
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"

#include "tests/client/net/Belongings.h"

namespace game {

static const std::string later = "error ERR, callback 05/01/2024 18:00:00 null";

const std::vector<RequestRow> shopRequests = {
    {"GetShopPackageList", [](auto& s) { return s.player.shop().GetShopPackageList(s.callback()); }, "getShopPackages",
     R"("refresh_at":"2024-05-01 15:00:00","packages":[{"package_index":3,"status":"SOLDOUT"},
        {"package_index":4,"status":"DISPLAY","package":{"type":"ITEM","price":50}},
        {"package_index":5,"status":"LOCKED","package":{"type":"ITEM","price":50}}])",
     "callback 05/01/2024 15:00:00 [{package_index=3 package={} status=1} {package_index=4 package={} status=1} "
     "{package_index=5 package={type=2 price=50} status=2}]",
     later},
    {"RefreshShopItems", [](auto& s) { return s.player.shop().RefreshShopItems(s.callback()); }, "refreshShopPackages",
     "", "callback 05/01/2024 18:00:00 []", later},
    {"ShopUnlockSlot", [](auto& s) { return s.player.shop().ShopUnlockSlot(s.callback()); }, "unlockShopPackageSlot",
     R"("package":{"package_index":4})", "callback {package_index=4 package={} status=1}", "error ERR"},
    {"BuyShopItem", [](auto& s) { return s.player.shop().BuyShopItem(4); },
     "buyShopPackage package_index=4; updateInfo", R"("result":{"HONOR":5})", "userinfo.honor=5, prev_Level=1",
     "error ERR"},
    {"BuyResource", [](auto& s) { return s.player.shop().BuyResource(PRODUCT_TYPE::COSTUME, s.callback(), "12"); },
     "buyResource type=COSTUME option=12", R"("gold":500,"friendshipScore":10,"goldenticket":10)",
     "userinfo.gold=500, costumeInfos=[{cnum=12}], callback true", "error ERR, callback false"},
    {"BuyResource without a choice",
     [](auto& s) { return s.player.shop().BuyResource(PRODUCT_TYPE::ARENA_MAX, {}, {}); }, "buyResource type=ARENA_MAX",
     R"("arenaCost":30,"gold":500,"friendshipScore":10,"goldenticket":10)", "userinfo.gold=500, userinfo.arenaCost=30",
     "error ERR"},
    {"MileageGoodGet", [](auto& s) { return s.player.shop().MileageGoodGet(s.callback()); }, "requestMileageReward",
     R"("newMileage":8000)", "userinfo.MileagePoint=8000, callback true", "error ERR, callback false"},
    {"GetLimitedGoodsInfo", [](auto& s) { return s.player.shop().GetLimitedGoodsInfo(); }, "getLimitedGoodsInfo",
     R"("limitedGoodsInfo":{"KEY_100":{"buy_count":2},"NO_SUCH":{}},
        "attendance_status":[{"product_type":"KV_ATTENDANCE_PACKAGE_1","last_receive_level":3},
                             {"product_type":"KV_ATTENDANCE_PACKAGE_1"}],
        "attendance_product_with_date":[{"product_type":"KV_ATTENDANCE_PACKAGE_2","opendate":"2024-05-01"}])",
     "limitedGoodsInformation.KEY_100={buy_count=2}, "
     "attendanceProductsInformation.KV_ATTENDANCE_PACKAGE_1={product_type=104 last_receive_level=3}, "
     "attendancePackageInformation.KV_ATTENDANCE_PACKAGE_2={product_type=105 opendate=05/01/2024 00:00:00}, "
     "error Duplicated attendance product[KV_ATTENDANCE_PACKAGE_1] info.",
     ""},
    {"GetDailyBonusInfo of keys",
     [](auto& s) { return s.player.shop().GetDailyBonusInfo(PRODUCT_TYPE::MONTHLYKEY, s.callback()); },
     "shop/getDailyBonusInfo type=MONTHLYKEY",
     R"("daily_bonus_info":{"product_type":"MONTHLYKEY","last_receive_level":3},"reward":{"DUNGEON_COST":30})",
     "userinfo.dungeonCost=41, dailyBonusInformation.MONTHLYKEY={product_type=56 last_receive_level=3}, callback "
     "true 30",
     "box ERR [] 10000 left"},
    {"GetDailyBonusInfo of cash",
     [](auto& s) { return s.player.shop().GetDailyBonusInfo(PRODUCT_TYPE::MONTHLY_2, s.callback()); },
     "shop/getDailyBonusInfo type=MONTHLY_2", R"("cash":90,"reward":{"CASH":40,"DUNGEON_COST":30})",
     "userinfo.cash=90, callback true 40", "box ERR [] 10000 left"},
    {"GetDailyBonusInfo of anything else",
     [](auto& s) { return s.player.shop().GetDailyBonusInfo(PRODUCT_TYPE::PACKAGE_1, s.callback()); },
     "shop/getDailyBonusInfo type=PACKAGE_1", R"("daily_bonus_info":{"product_type":"PACKAGE_1"})",
     "dailyBonusInformation.PACKAGE_1={product_type=44}", "box ERR [] 10000 left"},
};

TEST(ShopRequests, SendFormsAndApplyAnswers) { check(shopRequests, givenBelongings); }

} // namespace game
