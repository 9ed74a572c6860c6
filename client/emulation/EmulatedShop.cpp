// The shop. The tables contain the prices and limits of products, this file their contents.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/GivenAtOnce.h"
#include "client/data/Heroes.h"
#include "client/data/Quests.h"
#include "client/data/Shop.h"
#include "client/data/SpecialUnits.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/PackagePromises.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/requests/EmulatedShopRequests.h"
#include "client/model/Belongings.h"
#include "client/model/Money.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

using enum PRODUCT_TYPE;

void UserDataManagerStandalone::SendMail(std::string title, std::vector<RewardInfo> rewards) {
    sendMail(*this, std::move(title), std::move(rewards));
}

// ---- Contents ----

struct Package {
    PRODUCT_TYPE type;
    std::vector<RewardInfo> contents;
};

static const std::vector<RewardInfo>& contentsOf(PRODUCT_TYPE type) {
    using enum REWARD_TYPE;
    static const Package packages[] = {
        {PACKAGE_STARTER, {{RARE_SCROLL, "5"}, {GOLD, "15000"}, {KEY, "60"}}},
        {SEASON3_PACKAGE, {{RARE_SCROLL, "10"}, {HERO, "801500", "3"}}},
        {EVENT_PACKAGE, {{RARE_SCROLL, "8"}, {GOLD, "30000"}}},
        {KV_EVENT_PACKAGE_THREE1, {{RARE_SCROLL, "4"}}},
        {KV_EVENT_PACKAGE_THREE2, {{HERO, "803400", "4"}, {GOLD, "10000"}}},
        {KV_EVENT_PACKAGE_THREE3, {{EVENT_SCROLL, "4"}}},
        {PACKAGE_EQUIPMENT1, {{GOLD, "25000"}, {GEM_RED, "3", "10"}, {GEM_BLUE, "3", "10"}}},
        {PACKAGE_EQUIPMENT2, {{GOLD, "60000"}, {GEM_RAINBOW, "1", "5"}}},
        {PACKAGE_SEQUENTIAL1, {{GOLD, "10000"}, {KEY, "50"}}},
        {PACKAGE_SEQUENTIAL2, {{RARE_SCROLL, "4"}, {GOLD, "10000"}}},
        {PACKAGE_SEQUENTIAL3, {{HERO, "803400", "4"}, {RARE_SCROLL, "4"}}},
        {PACKAGE_SEQUENTIAL4, {{SELECT_SCROLL, "4", "0"}}},
        {KV_COSTUME_PACKAGE_6, {{SOUL_COIN, "3000"}, {RARE_SCROLL, "3"}}},
        {SUMMON_4STAR, {{EVENT_SCROLL, "4"}}},
        {SUMMON_5STAR, {{EVENT_SCROLL, "5"}}},
        {SELECT_SUMMON_4STAR, {{SELECT_SCROLL, "4", "0"}}},
        {SELECT_SUMMON_5STAR, {{SELECT_SCROLL, "5", "0"}}},
    };
    static const std::vector<RewardInfo> none;
    const auto package = std::ranges::find(packages, type, &Package::type);
    return package == std::end(packages) ? none : package->contents;
}

static int heroOf(PRODUCT_TYPE type) {
    static constexpr struct {
        PRODUCT_TYPE type;
        int vnum;
    } heroes[] = {{MAXMON_1, 803100},
                  {MAXMON_2, 803200},
                  {MAXMON_3, 803300},
                  {MAXMON_4, 803400},
                  {MAXMON_5, goldenDumplingNumber},
                  {SKILLMON_1, Constants::VNUM_SkillChic},
                  {SKILLMON_HONOR_1, Constants::VNUM_SkillChic},
                  {SOULSTONE_SKILLMON, Constants::VNUM_SkillChic},
                  {SOULSTONE_BLACKSKILLMON, Constants::VNUM_SkillChic_Dark},
                  {SUMMON_BLACKSKILLMON, Constants::VNUM_SkillChic_Dark},
                  {SUMMON_4TRANSCEND, Constants::VNUM_TransChic},
                  {SUMMON_5TRANSCEND, 816500},
                  {FIRE_GHOSTNASSER, Constants::VNUM_Nasser_Fire},
                  {WATER_GHOSTNASSER, 80200},
                  {FOREST_GHOSTNASSER, 80300},
                  {LIGHT_GHOSTNASSER, 80400},
                  {DARK_GHOSTNASSER, 80500}};
    for (auto& hero : heroes)
        if (hero.type == type) return hero.vnum;
    const auto possible = GameDataTable::Instance().GetShopGachaDatas(type);
    return type == SOULHERO && !possible.empty() ? UtilFunctions::GetRandValue(possible[0]->RewardValues) : 0;
}

void UserDataManagerStandalone::Deliver(PRODUCT_TYPE type, int amount) {
    UserInfo& user = *userinfo;
    // The first purchase of each package of crystals brings twice as many.
    if (type >= CASH_1 && type <= CASH_6 && !limitedGoodsInformation.contains(type)) amount *= 2;
    if (const REWARD_TYPE kind = givenAtOnce(type); Currency::of(kind)) return give(*this, kind, amount);
    if (const int vnum = heroOf(type)) {
        const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
        CreateHero(vnum, kind ? kind->StartStarRate : 3)->bNewItem = true;
    } else if (type >= EXPX2_1440 && type <= EXPX2_10080) {
        user.exp_bonus_expire = (Now() + user.EXP_REMAIN_TIME()).addMinutes(amount);
    } else if (type == ADVENT_MAX) {
        const Purse tickets = purseOf(*this, "ADVENT_KEY");
        tickets.amount() = std::max(tickets.amount(), tickets.most());
    } else if (type == GUERRILLACOST_1) {
        user.guerillaCost = Constants::MAX_GUERILLA_COST;
    } else if (type == SOULDUNGEONCOST_1) {
        give(*this, Currency::named("soulDungeonCost")->type, amount);
    } else if (const DailyBonus* daily = dailyBonusOf(type)) {
        sendMissedBonuses(*this); // gifts of an earlier purchase that are still due
        auto bonus = make<DailyBonusInfo>();
        bonus->product_type = type;
        bonus->bonus_expire = Today().addDays(daily->days);
        dailyBonusInformation.set(type, bonus);
    } else if (type >= KV_ATTENDANCE_PACKAGE_1 && type <= KV_ATTENDANCE_PACKAGE_3) {
        sendAttendanceGifts(*this); // gifts of an earlier purchase that are still due
        auto status = make<AttendanceProductStatusInfo>();
        status->product_type = type;
        const auto gifts = GameDataTable::Instance().GetAttendancePackageDatas(type).size(); // one gift each day
        status->bonus_expire = Today().addDays(static_cast<int>(gifts));
        attendanceProductsInformation.set(type, status);
        sendAttendanceGifts(*this);
    } else if (type >= PACKAGE_GROWTH && type <= PACKAGE_GROWTH4) {
        SendMail("Text_Mail_Purchase", {{REWARD_TYPE::CASH, std::to_string(grownCrystals(type, user.level))}});
    } else {
        SendMail("Text_Mail_Purchase", contentsOf(type));
    }
}

// ---- Buying ----

namespace {
struct Purchases {
    std::map<PRODUCT_TYPE, DateTime> last; // when each product was last bought, or its limit renewed
    // How often PACKAGE_SEQUENTIAL2 to 4 may still be bought. Buying a package allows one purchase of the next package.
    std::map<PRODUCT_TYPE, int> unlockedPackages;
};
} // namespace

static bool buyCostume(UserDataManager& player, int offerId) {
    const auto offer = GameDataTable::Instance().GetShopCostumeData(offerId);
    if (!isCostumeSold(offer->id) || ownsCostume(player, offer->id) ||
        !pay(player, {{REWARD_TYPE::CASH, offer->moneyBuy_Cash}, {REWARD_TYPE::SOUL_COIN, offer->moneyBuy_SoulCoin}}))
        return false;
    player.costumeInfos->push_back(make<CostumeInformation>(CostumeInformation{offer->id}));
    return true;
}

void UserDataManagerStandalone::CountPurchase(const CProductData& product) {
    const auto* known = limitedGoodsInformation.find(product.productType);
    auto bought = make<BuyGoodsInfo>(BuyGoodsInfo{true, known ? (*known)->buy_count + 1 : 1});
    bought->buy_enable = product.buyLimit == 0 || bought->buy_count < product.buyLimit;
    limitedGoodsInformation.set(product.productType, bought);
    State<Purchases>().last[product.productType] = Now();
    if (product.productType < PACKAGE_SEQUENTIAL1 || product.productType > PACKAGE_SEQUENTIAL4) return;
    auto& unlocked = State<Purchases>().unlockedPackages;
    if (product.productType != PACKAGE_SEQUENTIAL1) bought->buy_enable = --unlocked[product.productType] > 0;
    if (product.productType == PACKAGE_SEQUENTIAL4) return;
    const auto next = static_cast<PRODUCT_TYPE>(static_cast<int>(product.productType) + 1);
    unlocked[next]++;
    limitedGoodsInformation.set(next, make<BuyGoodsInfo>(BuyGoodsInfo{true, 0}));
}

// Whether an earlier purchase still brings gifts. They would be lost if the player bought the product again.
static bool stillBringsGifts(const UserDataManager& player, PRODUCT_TYPE type) {
    const auto* bonus = player.dailyBonusInformation.find(type);
    const auto* package = player.attendanceProductsInformation.find(type);
    return (bonus && !(*bonus)->BONUS_EXPIRED()) || (package && (*package)->bonus_expire > UserDataManager::Now());
}

Request<bool> EmulatedShopRequests::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess,
                                                std::string costume) {
    if (type >= GUILD_SKILLMON_1 && type <= GUILD_RANDOM_BOX)
        co_return responseSuccess(co_await guild().BuyGuildShopGoods(type));
    co_await WaitForRandom();
    if (type == COSTUME) co_return responseSuccess(buyCostume(*this, toIntOr(costume, 0)));
    const auto rows = GameDataTable::Instance().FindProductByProductType(type);
    const auto* bought = limitedGoodsInformation.find(type);
    if (rows.empty() || (bought && !(*bought)->buy_enable)) co_return responseSuccess(false);
    const CProductData& product = *rows[0];
    const int price = product.GetBuyPrice1(bought ? (*bought)->buy_count : 0);
    const REWARD_TYPE kind = givenAtOnce(type);
    const bool hasRoom =
        kind == REWARD_TYPE::HERO ? !HasHeroFull() : whyNotCarry(*this, kind, product.GiveValue).empty();
    if (!hasRoom || stillBringsGifts(*this, type) || !pay(*this, priceOf(product.priceType1, price)))
        co_return responseSuccess(false);
    Deliver(type, product.GiveValue);
    CountPurchase(product);
    responseSuccess(true);
}

// ---- Inventory slots ----

Request<bool> EmulatedShopRequests::BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) {
    co_await WaitForRandom();
    UserInfo& user = *userinfo;
    struct {
        SLOT_TYPE type;
        int slots, most;
        int& purchases;
    } const kinds[] = {{SLOT_TYPE::STORE, user.STORE_SLOTS(), Constants::STORE_SLOTS_MAX, user.storeSlotBuyCount},
                       {SLOT_TYPE::HERO, user.HERO_SLOTS(), Constants::HERO_SLOTS_MAX, user.heroSlotBuyCount},
                       {SLOT_TYPE::ITEM, user.ITEM_SLOTS(), Constants::ITEM_SLOTS_MAX, user.itemSlotBuyCount},
                       {SLOT_TYPE::GRINDER, user.GRINDER_SLOTS(), Constants::GRINDER_SLOTS_MAX,
                        user.grinderSlotBuyCount},
                       {SLOT_TYPE::RUNE, user.RUNE_SLOTS(), Constants::RUNE_SLOTS_MAX, user.runeSlotBuyCount}};
    for (auto& kind : kinds) {
        if (kind.type != slotType || kind.slots >= kind.most) continue;
        const auto row = GameDataTable::Instance().GetSlotDatas(slotType, kind.purchases + 1);
        if (!row || !pay(*this, priceOf(row->sellType, row->SellPrice))) break;
        kind.purchases++;
        co_return responseSuccess(true);
    }
    responseSuccess(false);
}

// ---- Limits ----

static int64_t periodOf(DateTime time, int days) {
    if (days == 30) return time.year() * 12 + time.month();
    return days == 7 ? UtilFunctions::WeekNumber(time) : time.date().ticks();
}

void UserDataManagerStandalone::RenewLimits() {
    for (auto& [type, time] : State<Purchases>().last) {
        const auto rows = GameDataTable::Instance().FindProductByProductType(type);
        const int days = rows.empty() ? 0 : rows[0]->buyLimitPeriod;
        if (days > 0 && periodOf(time, days) != periodOf(Now(), days) && !stillBringsGifts(*this, type)) {
            limitedGoodsInformation.set(type, make<BuyGoodsInfo>(BuyGoodsInfo{true, 0}));
            time = Now();
        }
    }
    // Sequential packages ignore the renewal above: each is available only if the package before it was bought.
    for (PRODUCT_TYPE type : {PACKAGE_SEQUENTIAL2, PACKAGE_SEQUENTIAL3, PACKAGE_SEQUENTIAL4}) {
        const bool isOpen = State<Purchases>().unlockedPackages[type] > 0;
        const auto* known = limitedGoodsInformation.find(type);
        if (!known || (*known)->buy_enable != isOpen)
            limitedGoodsInformation.set(type, make<BuyGoodsInfo>(BuyGoodsInfo{isOpen, 0}));
    }
}

Request<> EmulatedShopRequests::GetLimitedGoodsInfo() {
    co_await WaitForRandom();
    RenewLimits();
    if (!limitedGoodsInformation.contains(GUERRILLACOST_1))
        limitedGoodsInformation.set(GUERRILLACOST_1, make<BuyGoodsInfo>(BuyGoodsInfo{true, 0}));

    const DateTime month = Today().addDays(1 - Today().day()); // each package can be bought once a month
    attendancePackageInformation.clear();
    for (PRODUCT_TYPE type : {KV_ATTENDANCE_PACKAGE_1, KV_ATTENDANCE_PACKAGE_2, KV_ATTENDANCE_PACKAGE_3}) {
        // The lobby offers the first package after the first act. It shows the other packages only to their owners.
        const bool isOffered = type == KV_ATTENDANCE_PACKAGE_1 && beginning->HasCleared(lastOfFirstAct);
        if (!isOffered && !attendanceProductsInformation.contains(type)) continue;
        auto package = make<AttendancePackageInformation>();
        package->product_type = type;
        package->opendate = month;
        package->closedate = month.addMonths(1).addSeconds(-1);
        attendancePackageInformation.set(type, package);
    }
    sendAttendanceGifts(*this);
    sendMissedBonuses(*this);
}

Request<bool, int> EmulatedShopRequests::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    co_await WaitForRandom();
    const auto* bonus = dailyBonusInformation.find(type);
    if (!bonus || (*bonus)->BONUS_EXPIRED() || (*bonus)->BONUS_RECIEVED()) co_return response(false, 0);
    sendMissedBonuses(*this); // bonuses of earlier days come by mail
    const DailyBonus& daily = *dailyBonusOf(type);
    if (isRefused(whyNotCarry(*this, daily.kind, daily.amount))) co_return response(false, 0);
    (*bonus)->last_receive_date = Now();
    (*bonus)->last_receive_level++;
    give(*this, daily.kind, daily.amount);
    response(true, daily.amount);
}

// ---- Gifts for mileage points, which the player earns with summons for crystals ----

Request<bool> EmulatedShopRequests::MileageGoodGet(Callback<bool> response) {
    co_await WaitForRandom();
    const REWARD_GRADE grade = userinfo->MILEAGE_GRADE();
    const auto gifts = GameDataTable::Instance().GetMileageDataReward(grade);
    const auto* drawn = gameRandom().pick(gifts, [](auto& one) { return one->PerValue; });
    if (grade == REWARD_GRADE::NONE || !drawn) co_return response(false);
    userinfo->MileagePoint -= GameDataTable::Instance().GetMileageGradeCost(grade);
    SendMail("Text_Mileage_Title", (*drawn)->REWARD_INFOS());
    response(true);
}

} // namespace game
