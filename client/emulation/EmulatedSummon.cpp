#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedShopRequests.h"
#include "client/model/Money.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace game {

static REWARD_TYPE soulStoneOf(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Water: return REWARD_TYPE::SOULSTONE_BLUE;
        case PROPERTY_TYPE::Forest: return REWARD_TYPE::SOULSTONE_GREEN;
        case PROPERTY_TYPE::Light: return REWARD_TYPE::SOULSTONE_YELLOW;
        case PROPERTY_TYPE::Dark: return REWARD_TYPE::SOULSTONE_GRAY;
        default: return REWARD_TYPE::SOULSTONE_RED;
    }
}

static Row<CHeroData> summonedKind(int vnum) {
    auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind) throw MissingKeyError(format("[SummonHero] There is no hero {0}", vnum));
    return kind;
}

static Shared<CharacterInformation> summonWithSoulStones(UserDataManagerStandalone& player, int vnum) {
    const auto kind = summonedKind(vnum);
    const int summoned = player.heroSoulStoneInfos ? player.heroSoulStoneInfos->valueOr(vnum, 0) : 0;
    if (!pay(player, {{soulStoneOf(kind->Prop), player.GetNeedSoulStoneCount(vnum)}})) return nullptr;
    auto hero = player.CreateHero(vnum, 1);
    if (player.heroSoulStoneInfos) player.heroSoulStoneInfos->set(vnum, summoned + 1);
    return hero;
}

// Summons a hero of one element and pays for the scroll. `scroll` is 0 to 4, one for each element.
static Shared<CharacterInformation> summonWithSoulStoneScroll(UserDataManagerStandalone& player, int scroll) {
    const auto type = static_cast<PRODUCT_TYPE>(static_cast<int>(PRODUCT_TYPE::SOULSTONE_SCROLL_1) + scroll);
    const auto contents = GameDataTable::Instance().GetShopGachaDatas(type);
    const auto rows = GameDataTable::Instance().FindProductByProductType(type);
    if (contents.empty() || contents[0]->RewardValues.empty() || rows.empty())
        throw MissingKeyError(format("[SummonHero] {0} has no hero", enumText(type)));
    const auto* bought = player.limitedGoodsInformation.find(type);
    const int price = rows[0]->GetBuyPrice1(bought ? (*bought)->buy_count : 0);
    if (!pay(player, priceOf(rows[0]->priceType1, price))) return nullptr;
    player.CountPurchase(*rows[0]);
    const auto kind = summonedKind(UtilFunctions::GetRandValue(contents[0]->RewardValues));
    return player.CreateHero(kind->vnum, kind->StartStarRate);
}

Request<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>>
EmulatedShopRequests::SummonHero(SUMMON_TYPE type, int targetVnum,
                                 Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                          Shared<std::vector<int>>, Shared<std::vector<int>>>
                                     response,
                                 bool IsCommonCamera) {
    co_await WaitForRandom();
    auto heroes = make<std::vector<Shared<CharacterInformation>>>();
    auto items = make<std::vector<Shared<NewItemInformation>>>();
    auto addMileage = [this](int points) { // the shop gives gifts for mileage points
        userinfo->MileagePoint = std::min(userinfo->MileagePoint + points, Constants::USER_MILEAGEMAX);
    };
    auto summon = [&](int count) {
        for (int i = 0; i < count; i++) heroes->push_back(beginning->Summon(type));
    };
    switch (type) {
        case SUMMON_TYPE::NORMAL_SCROLL:
        case SUMMON_TYPE::FRIEND_SCROLL:
        case SUMMON_TYPE::RARE_SCROLL:
        case SUMMON_TYPE::JOB_SCROLL_HEALER:
        case SUMMON_TYPE::JOB_SCROLL_TANKER:
        case SUMMON_TYPE::JOB_SCROLL_MELEE:
        case SUMMON_TYPE::JOB_SCROLL_RANGED:
        case SUMMON_TYPE::JOB_SCROLL_SUPPORT: summon(1); break;
        case SUMMON_TYPE::CRYSTAL_SCROLL:
            summon(1);
            addMileage(10);
            break;
        case SUMMON_TYPE::NORMAL_SCROLL_10: summon(10); break;
        case SUMMON_TYPE::CRYSTAL_SCROLL_10:
            summon(11);
            addMileage(100);
            break;
        case SUMMON_TYPE::CRYSTAL_SCROLL_10_1: // an event: one hero more, with four stars
            summon(10);
            heroes->push_back(beginning->Summon(SUMMON_TYPE::EVENT_SCROLL));
            addMileage(100);
            break;
        case SUMMON_TYPE::SOUL_STONE:
            if (auto hero = summonWithSoulStones(*this, targetVnum)) heroes->push_back(hero);
            break;
        case SUMMON_TYPE::SOULSTONE_SCROLL_1:
        case SUMMON_TYPE::SOULSTONE_SCROLL_2:
        case SUMMON_TYPE::SOULSTONE_SCROLL_3:
        case SUMMON_TYPE::SOULSTONE_SCROLL_4:
        case SUMMON_TYPE::SOULSTONE_SCROLL_5:
            if (auto hero = summonWithSoulStoneScroll(*this, static_cast<int>(type) -
                                                                 static_cast<int>(SUMMON_TYPE::SOULSTONE_SCROLL_1)))
                heroes->push_back(hero);
            break;
        case SUMMON_TYPE::FRIEND_ITEM_SCROLL:
            items->push_back(CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::PLATE, ITEM_GRADE::MAGIC, 2, 1));
            newItemInfo->set(items->back()->id, items->back());
            break;
        default: break;
    }
    CountQuests(QUEST_TYPE::SUMMON_HERO, static_cast<int>(heroes->size()));
    response(heroes, items, nullptr, nullptr);
}

Request<Shared<NewItemInformation>> EmulatedShopRequests::SummonItem(SUMMON_TYPE type,
                                                                     Callback<Shared<NewItemInformation>> response) {
    co_await WaitForRandom();
    if (!pay(*this, {{REWARD_TYPE::FRIENDSHIP, Constants::SUMMON_ITEM_FRIENDSHIP_COST}})) co_return;
    auto item = CreateItemNew(static_cast<ITEM_SET>(gameRandom().range(1, 11)),
                              static_cast<ITEM_TYPE>(gameRandom().range(1, 7)), ITEM_GRADE::HEROIC, 2, 1);
    newItemInfo->set(item->id, item);
    response(item);
}

Request<> EmulatedShopRequests::GetUserSummonResourceInformation() {
    co_await WaitForRandom();
    if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
    if (!userSummonEventInformation) { // the account's first login
        userSummonEventInformation = make<SummonEventInformation>();
        beginning->AddScrolls();
    }
    SummonEventInformation& events = *userSummonEventInformation;
    events.summonEventBannerKey = "Text_SummonEvent_Moon"; // over since 2016, so its banner is never shown
    events.summonEventStartDate = DateTime(2016, 10, 13);
    events.summonEventEndDate = DateTime(2016, 10, 20);
    const DateTime friday = UtilFunctions::WeekOf(Today()).addDays(4); // an event from Friday to Sunday of each week
    events.particularSummonEventBannerKey = "Text_SummonEvent_FullMoon";
    events.particularSummonEventStartDate = friday;
    events.particularSummonEventEndDate = friday.addDays(3).addSeconds(-1);
}

} // namespace game
