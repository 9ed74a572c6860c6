// Creates the account with its heroes, items and schedules.
#include <utility>

#include "client/emulation/Beginning.h"
#include "client/emulation/Translation.h"
#include "client/emulation/requests/EmulatedAccountRequests.h"
#include "client/model/Money.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/widgets/Localization.h"

namespace game {

Request<bool> EmulatedAccountRequests::Login(std::string userId, bool guestMode, std::string testId,
                                             Callback<bool> responseSuccess) {
    co_await WaitForServer();
    OpenAccount();
    userinfo = beginning->Account();
    PlayerPrefsScript::BelongTo(PlayerPrefsScript::withoutServer);
    // The first login since the program started removes the settings of the previous account, which no longer exists.
    if (!bLogged) PlayerPrefsScript::ForgetAccount();
    object().need<Translator>().OnLocalize(); // the language may have changed after the logout
    for (const Purse& purse : allPurses(*this))
        if (purse.since() == DateTime()) { // a new account
            purse.amount() = purse.most();
            purse.since() = Now();
        }
    BeginDay();
    userinfo->GuestMode = guestMode;
    ExploreOpenCost = 20000;
    ExploreImmediatelyCompleteCost = 1;

    // The requests run at the same time and finish in this order. GetPartyInfo needs the heroes, so they come first.
    const Running<> requests[] = {start(heroes().GetCharacterInfo()),
                                  start(items().GetItems()),
                                  start(items().GetRunes()),
                                  start(items().GetUserGemInformation()),
                                  start(shop().GetUserSummonResourceInformation()),
                                  start(parties().GetPartyInfo()),
                                  start(social().UpdateMailInfo()),
                                  start(quests().GetAttendenceInfo()),
                                  start(shop().GetLimitedGoodsInfo()),
                                  start(heroes().GetCostumeInformation()),
                                  start(items().GetGrinderInformation()),
                                  start(parties().GetFavoriteHeroes())};
    // A request that fails because of a faulty table must not stop the login.
    for (const Running<>& request : requests) co_await outcomeOf(request);
    if (!charInfo->empty() && !charInfo->contains(userinfo->leaderHeroID))
        userinfo->leaderHeroID = charInfo->begin()->first;
    SetSchedules();

    responseSuccess(true);
    if (std::exchange(bLogged, true)) co_return;
    bTutorialEnd = beginning->HasFinishedTutorial();
    // These offers open by themselves once a day. Now they count as shown today, so that they do not stop a new player.
    for (const char* offer :
         {StoredKeys::LastCheckedAttendancePackagePurchase, StoredKeys::LastCheckedEventPackagePurchase,
          StoredKeys::LastCheckedEventPackageThreePurchase, StoredKeys::LastCheckedSeason3PackagePurchase,
          StoredKeys::LastCheckedSequentialPackagePurchase, StoredKeys::LastCheckedStarterPackagePurchase})
        UtilFunctions::StoreNowDateTime(offer);
}

void UserDataManagerStandalone::SetSchedules() {
    const DateTime never(1970, 1, 1), today = Today();
    guildContribInspectionStartDate = guildContribInspectionEndDate = never;
    guildRaidInspectionStartDate = guildRaidInspectionEndDate = never;

    guildArenaInspectionStartDate = today;
    guildArenaInspectionEndDate = today.addHours(1);
    guildArenaSetPartyStartDate = guildArenaBattleStartDate = today; // defences can be changed and attacks made all day
    guildArenaSetPartyEndDate = guildArenaBattleEndDate = today.addHours(24);
    guildArenaWeeklyReward = guildArenaSeasonReward = true;
    guildArenaBattleWeek = {0, 1, 2, 3, 4, 5, 6};

    worldBossInspectionDay = {1, 4};

    constexpr int elements = 5; // the shop sells summons of one element, another one each week
    soulStoneShopInfo =
        make<SoulStoneShopInfo>(SoulStoneShopInfo{UtilFunctions::WeekNumber(today) % elements + 1, today});
}

} // namespace game
