#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/data/UtilTexts.h"
#include "client/emulation/ArenaLeague.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GuildRaids.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/TowerSeason.h"
#include "client/emulation/requests/EmulatedAccountRequests.h"
#include "client/emulation/requests/EmulatedQuestRequests.h"
#include "client/model/Belongings.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/Party.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

Request<> EmulatedAccountRequests::UpdateInfo() { co_await WaitForRandom(); }

namespace {
struct BegunDay {
    DateTime date;
};
} // namespace

void UserDataManagerStandalone::BeginDay() {
    const DateTime today = Today();
    if (std::exchange(State<BegunDay>().date, today) == today) return;
    worldBossInspectionStartDate = today; // for an hour, the scores of the last season are counted
    worldBossInspectionEndDate = today.addHours(1);
    userinfo->soulDungeonCost = std::max(userinfo->soulDungeonCost, Constants::MAX_SOUL_COST);
    userinfo->guerillaCost = std::max(userinfo->guerillaCost, Constants::MAX_GUERILLA_COST);
    RenewLimits();
    guildArenaSeasonStartDate = GuildWarSeason::BeginOf(today);
    guildArenaSeasonEndDate = guildArenaSeasonStartDate.addDays(GuildWarSeason::days - 1);
    if (!Guilds::Of(*this).own) return;
    GuildRaids::Of(*this).Present();
    GuildWars::Of(*this).Follow();
}

void UserDataManagerStandalone::RefillCosts() {
    const DateTime now = Now();
    for (const Purse& purse : allPurses(*this)) {
        if (purse.isFull() || purse.since() > now) purse.since() = now; // the clock may have been set back
        const int gained = static_cast<int>((now - purse.since()).totalSeconds() / purse.currency.refill.seconds);
        if (gained == 0) continue;
        purse.amount() = std::min(purse.amount() + gained, purse.most());
        purse.since() = purse.since().addSeconds(gained * purse.currency.refill.seconds);
    }
}

Request<bool> EmulatedAccountRequests::SetNickname(std::string nickname, Callback<bool> responseSuccesss) {
    co_await WaitForRandom();
    const bool isAccepted = UtilFunctions::IsNickname(nickname);
    if (isAccepted) userinfo->username = trimmed(nickname);
    else co_await MessageBox::Tell("Text_NickName_Error");
    responseSuccesss(isAccepted);
}

Request<bool> EmulatedAccountRequests::BuyNickNameChange(std::string name, Callback<bool> responseSuccess) {
    if (name.empty()) {
        log::error("Name Null");
        co_return;
    }
    const auto product = GameDataTable::Instance().FindProductByProductType(PRODUCT_TYPE::NICKNAMEEDIT);
    if (product.empty() || !UtilFunctions::IsNickname(name) ||
        !pay(*this, priceOf(product[0]->priceType1, product[0]->GetBuyPrice1(0))))
        co_return responseSuccess(false);
    userinfo->username = trimmed(name);
    responseSuccess(true);
}

Request<ListOf<NoticeInformation>> EmulatedAccountRequests::RequestNotice(
    Callback<ListOf<NoticeInformation>> response) {
    co_await WaitForRandom();
    auto notices = make<std::vector<Shared<NoticeInformation>>>();
    for (auto& title : beginning->News()) {
        auto notice = make<NoticeInformation>();
        notice->id = static_cast<int64_t>(notices->size()) + 1;
        notice->title = localized(title);
        notice->msg = localized(title + "_Text");
        notices->push_back(notice);
    }
    response(notices);
}

Request<bool> EmulatedAccountRequests::Unregister(Callback<bool> responseSuccess) {
    co_await WaitForServer();
    userinfo = make<UserInfo>();
    while (!charInfo->empty()) removeHero(*this, charInfo->begin()->first);
    states.clear();
    beginning = Beginning::Make(*this);
    partyInfo.reset();
    heroFavorites.reset();
    questInfos->clear();
    completedQuestInfos.clear();
    festivalInfo = nullptr;
    attendanceInfomation = nullptr;
    limitedGoodsInformation.clear();
    dailyBonusInformation.clear();
    attendanceProductsInformation.clear();
    responseSuccess(true);
}

Request<> EmulatedAccountRequests::UpdateServerLockInfo() {
    serverLockInfo = make<ServerLockInfo>();
    serverLockInfo->bGrinder = true;
    serverLockInfo->bGuildRaid = true;
    serverLockInfo->bGuildWar = true;
    serverLockInfo->bTranscendence = true;
    serverLockInfo->bUserLevelUpReward = true;
    serverLockInfo->bURLLink = !beginning->News().empty();
    serverLockInfo->bCostumeShop = true;
    co_await nextFrame();
}

Request<> EmulatedAccountRequests::GetLobbyNewInfo(bool) {
    co_await WaitForRandom();
    lobbyNewInfo = make<LobbyNewInfo>();
    // The league begins with the first visit to the arena. Until then, HasPast() shows whether a reward is waiting.
    lobbyNewInfo->arenaReward = HasState<ArenaLeague>() ? ArenaLeague::Of(*this).HasReward() : beginning->HasPast();
    lobbyNewInfo->towerReset = TowerSeason::Of(*this).IsNew(WORLD_TYPE::EXAM);
    lobbyNewInfo->culvertReset = TowerSeason::Of(*this).IsNew(WORLD_TYPE::CULVERT);
    Guilds::Of(*this).TellNews(*lobbyNewInfo);
}

Request<bool> EmulatedQuestRequests::GetHotTimeEvents(Callback<bool> response) {
    co_await WaitForRandom();
    hotTimeInfos = beginning->HotTimes();
    co_await nextFrame();
    response(true);
}

Request<> EmulatedAccountRequests::WriteEvent(std::string type, std::string param) { co_await nextFrame(); }

Request<> EmulatedAccountRequests::SendClientLog(std::string obj) { co_await nextFrame(); }

} // namespace game
