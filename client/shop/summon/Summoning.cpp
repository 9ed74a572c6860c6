#include "client/shop/summon/Summoning.h"

#include "client/data/Constants.h"
#include "client/items/CommonRewardPopup.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"

namespace game {

const SummonWay* summonWay(SUMMON_TYPE type) {
    using enum SUMMON_TYPE;
    using namespace Constants;
    const auto letters = [](int count) { return Price{{REWARD_TYPE::NORMAL_SCROLL, count}}; };
    const auto crystals = [](int count) { return Price{{REWARD_TYPE::CASH, count}}; };
    static const SummonWay ways[] = {
        {NORMAL_SCROLL, letters(1), 1, "Text_SummonHero_Normal", "Text_SummonHero_Error_Normal", false},
        {NORMAL_SCROLL_10, letters(10), 10, "Text_SummonHero_Normal10", "Text_SummonHero_Error_Normal10", false},
        {RARE_SCROLL,
         {{REWARD_TYPE::RARE_SCROLL, 1}},
         1,
         "Text_SummonHero_HighClass",
         "Text_SummonHero_Error_HighClass",
         false},
        {CRYSTAL_SCROLL, crystals(SUMMON_CASH_COST), 1, "Text_SummonHero_HighClassCash",
         "Text_SummonHero_Error_HighClassCash", true},
        {CRYSTAL_SCROLL_10, crystals(SUMMON_CASH_COST_10), 11, "Text_SummonHero_HighClassCash10",
         "Text_SummonHero_Error_HighClassCash10", true},
        {CRYSTAL_SCROLL_10_1, crystals(SUMMON_CASH_COST_10), 11, "Text_SummonHero_HighClassCash10_Event",
         "Text_SummonHero_Error_HighClassCash10", true},
        {FRIEND_SCROLL,
         {{REWARD_TYPE::FRIENDSHIP, SUMMON_FRIENDSHIP_COST}},
         1,
         "Text_SummonHero_Friendship",
         "Text_SummonHero_Error_Friendship",
         false},
    };
    for (auto& way : ways)
        if (way.type == type) return &way;
    return nullptr;
}

// The answer to a summon, which the callback of the request fills in.
struct SummonAnswer : Summoned {
    bool isAccepted = false;
};

// Shows a pop-up with the gifts that came instead of a hero.
static void showGifts(const ListOf<NewItemInformation>& items, const Shared<std::vector<int>>& gold,
                      const Shared<std::vector<int>>& crystals) {
    RewardInformation gifts;
    if (items) gifts.ITEM = *items;
    for (int amount : gold ? *gold : std::vector<int>()) addTo(gifts, REWARD_TYPE::GOLD, amount);
    for (int amount : crystals ? *crystals : std::vector<int>()) addTo(gifts, REWARD_TYPE::CASH, amount);
    Object* parent = UtilFunctions::GetModalParent();
    if (!parent || rewardsIn(gifts).empty()) return;
    if (Object* popup = UtilFunctions::CreateCommonRewardPopup(*parent))
        popup->component<CommonRewardPopup>()->Initialize(gifts, localized("Text_Summon_GiftsOnly"));
}

static Task<bool> ask(SUMMON_TYPE type, bool reportsLoss, Shared<SummonAnswer> answer) {
    co_await user().shop().SummonHero(
        type, 0,
        [answer](auto heroes, auto items, auto gold, auto cash) {
            answer->isLost = !heroes && !items && !gold; // the answer did not arrive or was unreadable
            answer->isAccepted = !answer->isLost;
            if (heroes) answer->heroes = *heroes;
            if (!answer->isAccepted || !answer->heroes.empty()) return;
            log::error("SummonHero -> resultHero is empty.");
            showGifts(items, gold, cash);
        },
        reportsLoss);
    co_return answer->isAccepted;
}

Task<Summoned> payAndSummon(SUMMON_TYPE type, bool reportsLoss) {
    const auto answer = make<SummonAnswer>();
    const SummonWay* way = summonWay(type);
    co_await payAndAsk(user(), way ? way->price : Price(), ask(type, reportsLoss, answer));
    co_return *answer;
}

int freeHeroPlaces() {
    const auto& player = user();
    return player.userinfo->HERO_SLOTS() - static_cast<int>(player.charInfo->size());
}

} // namespace game
