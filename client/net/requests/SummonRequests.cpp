// Summoning heroes and items.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct SummonHeroResult : DefaultResult {
    Shared<SummonResourceInformation> summonResourceInfo;
    ListOf<CharacterInformation> newHero = blank; // in the order in which they are shown
    ListOf<NewItemInformation> newItem = blank;
    Shared<std::vector<int>> newGold = blank;
    Shared<std::vector<int>> newCash = blank; // already included in the answer's cash
    int newMileage = 0;
};
struct SummonItemResult : DefaultResult {
    Shared<NewItemInformation> item;
    int friendshipScore = 0;
};
struct HeroSoulStoneInfo {
    int vnum = 0;
    int summon_count = 0;
};
struct HeroSoulStoneInfoResult : DefaultResult {
    std::vector<Shared<HeroSoulStoneInfo>> info;
};
struct SummonEventInfo {
    DateTime summonEventStartDate;
    DateTime summonEventEndDate;
    std::string banner_text;
};
struct SummonResourceInfoResult : DefaultResult {
    Shared<SummonResourceInformation> resourceInfo = blank;
    Shared<SummonEventInfo> summon_event;
    Shared<SummonEventInfo> particular_summon_event;
};

} // namespace

// If IsCommonCamera is false, the caller reports an unreadable answer itself: `response` gets null for all arguments.
Request<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>>
NetworkShopRequests::SummonHero(SUMMON_TYPE type, int targetVnum,
                                Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                         Shared<std::vector<int>>, Shared<std::vector<int>>>
                                    response,
                                bool IsCommonCamera) {
    NetworkForm form("summon");
    form.AddField("type", type);
    if (type == SUMMON_TYPE::SOUL_STONE) form.AddField("vnum", targetVnum);
    auto res = co_await ServerRequest(std::move(form));
    auto answer = GetResultData<SummonHeroResult>(*res);
    if (!answer && !IsCommonCamera) co_return response(nullptr, nullptr, nullptr, nullptr);
    if (!answer) co_return co_await NetworkFail();
    if (!answer->r) co_return co_await RefusedBox(answer->e);

    if (answer->newHero->empty() && answer->newItem->empty() && answer->newGold->empty() && answer->newCash->empty())
        ShowMissing("summon", "newHero");
    for (auto& hero : *answer->newHero) {
        hero->bNewItem = true;
        charInfo->set(hero->id, hero);
        if (type != SUMMON_TYPE::SOUL_STONE) continue;
        if (!heroSoulStoneInfos) heroSoulStoneInfos.emplace();
        grow((*heroSoulStoneInfos)[hero->vnum], 1);
    }
    if (!answer->newHero->empty() && answer->summonResourceInfo)
        userSummonResourceInformation = answer->summonResourceInfo;
    for (auto& item : *answer->newItem) newItemInfo->set(item->id, item);
    for (int gold : *answer->newGold) grow(userinfo->gold, gold);
    userinfo->MileagePoint = std::clamp(answer->newMileage, 0, Constants::USER_MILEAGEMAX);
    response(answer->newHero, answer->newItem, answer->newGold, answer->newCash);
}

Request<Shared<NewItemInformation>> NetworkShopRequests::SummonItem(SUMMON_TYPE type,
                                                                    Callback<Shared<NewItemInformation>> response) {
    NetworkForm form("summonItem");
    form.AddField("resource", type);
    auto answer = co_await Ask<SummonItemResult>(form);
    if (!answer->r) co_return Refused(*answer);
    userinfo->friendshipScore = answer->friendshipScore;
    if (answer->item) newItemInfo->set(answer->item->id, answer->item);
    else ShowMissing("summonItem", "item");
    response(answer->item);
}

// Loads how often each hero was summoned with soul stones. The price depends on it.
Request<> NetworkShopRequests::GetHeroSoulStoneInfos() {
    auto answer = co_await Ask<HeroSoulStoneInfoResult>(NetworkForm("getSummonInfo"));
    heroSoulStoneInfos.emplace();
    if (!answer->r) co_return Refused(*answer);
    for (auto& hero : answer->info) heroSoulStoneInfos->set(hero->vnum, hero->summon_count);
}

Request<> NetworkShopRequests::GetUserSummonResourceInformation() {
    auto answer = co_await Ask<SummonResourceInfoResult>(NetworkForm("getSummonResourceInfo"));
    if (!answer->r) co_return Refused(*answer);
    userSummonResourceInformation = answer->resourceInfo;
    userSummonEventInformation = make<SummonEventInformation>();
    auto take = [](const Shared<SummonEventInfo>& event, DateTime& start, DateTime& end, std::string& key) {
        if (event) start = event->summonEventStartDate;
        end = event ? event->summonEventEndDate : DateTime(1970, 1, 1);
        if (event) key = event->banner_text;
    };
    SummonEventInformation& events = *userSummonEventInformation;
    take(answer->summon_event, events.summonEventStartDate, events.summonEventEndDate, events.summonEventBannerKey);
    take(answer->particular_summon_event, events.particularSummonEventStartDate, events.particularSummonEventEndDate,
         events.particularSummonEventBannerKey);
}

RECORD_FROM(SummonHeroResult, DefaultResult) {
    FIELDS(summonResourceInfo, newHero, newItem, newGold, newCash, newMileage);
}
RECORD_FROM(SummonItemResult, DefaultResult) { FIELDS(item, friendshipScore); }
RECORD(HeroSoulStoneInfo) { FIELDS(vnum, summon_count); }
RECORD_FROM(HeroSoulStoneInfoResult, DefaultResult) { FIELDS(info); }
RECORD(SummonEventInfo) { FIELDS(summonEventStartDate, summonEventEndDate, banner_text); }
RECORD_FROM(SummonResourceInfoResult, DefaultResult) { FIELDS(resourceInfo, summon_event, particular_summon_event); }

} // namespace game
