// The league arena: players attack each other's defence parties.
#include "client/model/PlayerSession.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/PartyResults.h"
#include "client/net/requests/NetworkArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/settings/KVGlobalSettings.h"

namespace game {
namespace {

struct ArenaInfoResult : DefaultResult {
    Shared<ArenaInfomation> info;
    bool has_reward = false;
    bool arenaAuto = KVGlobalSettings::ARENA_AUTOMODE; // an answer without this value keeps the setting
    bool perfect_refresh = false;
};
struct ArenaOpponentInforesult : DefaultResult {
    Shared<Party> partyInfo = blank;
    std::vector<Shared<CharacterInformation>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
    std::vector<Shared<RuneInformation>> runeInfo;
};
struct EnterArenaResult : DefaultResult {
    int arenaCost = 0;
    bool arenaAuto = KVGlobalSettings::ARENA_AUTOMODE;
};
struct ArenaLeaveResult : DefaultResult {
    Shared<RewardInformation> reward = blank;
    Shared<ArenaResultInfomation> resultInfo;
};
struct ArenaRewardResult : DefaultResult {
    Shared<ArenaInfomation> prevArenaInfo; // standing of the season that the reward is for
    Shared<RewardInformation> reward = blank;
};
struct ArenaOpponentRefreshResult : DefaultResult {
    std::vector<Shared<ArenaOpponentInformation>> opponents;
};
struct ArenaListResult : DefaultResult {
    ListOf<ArenaOpponentInformation> list = blank;
};
struct HallOfHonorResultInfo : DefaultResult {
    ListOf<HallOfHonorInformation> infos = blank;
    int totalPage = 0;
};

} // namespace

static const SessionState forgets(KVGlobalSettings::ARENA_AUTOMODE);

// ---- Standing and opponents ----

// After a refusal, arenaInfomation is null. An answer without `info` counts as refused.
Request<bool> NetworkArenaRequests::GetArenaInfo(Callback<bool> response_perfectrefresh, bool ignoreFailureMessage) {
    auto answer = co_await Ask<ArenaInfoResult>(NetworkForm("getArenaInfo"), &ArenaInfoResult::info);
    if (!answer->r) {
        Refused(*answer);
        if (!ignoreFailureMessage) co_await TellPlayer(answer->e, 10000);
    }
    arenaInfomation = answer->r ? answer->info : nullptr;
    if (!arenaInfomation) co_return;
    arenaInfomation->SortOpponents();
    arenaInfomation->bHasReward = answer->has_reward;
    KVGlobalSettings::ARENA_AUTOMODE = answer->arenaAuto;
    response_perfectrefresh(answer->perfect_refresh);
}

Request<> NetworkArenaRequests::RefreshArenaOpponents() {
    auto answer = co_await Ask<ArenaOpponentRefreshResult>(NetworkForm("refreshArenaOpponents"));
    if (!answer->r) co_return ShowRefused(*answer);
    if (!arenaInfomation) co_return log::error("New arena opponents ignored: no arena standing is loaded");
    arenaInfomation->opponents = answer->opponents;
    arenaInfomation->SortOpponents();
}

Request<Shared<Party>, ById<CharacterInformation>> NetworkArenaRequests::GetArenaOpponentPartyInfo(
    int64_t target_pzguid, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    NetworkForm form("getArenaOpponentInfo");
    form.AddField("target", target_pzguid);
    auto answer = co_await Ask<ArenaOpponentInforesult>(form);
    if (!answer->r) co_return ShowRefused(*answer);
    response(answer->partyInfo, equippedHeroes(answer->heroInfo, answer->itemInfo, answer->runeInfo));
}

// ---- The player's own defence party ----

Request<Shared<Party>> NetworkArenaRequests::GetArenaDefenceParty(Callback<Shared<Party>> response) {
    co_await parties().GetPartyInfo();
    auto* parties = partyInfo ? partyInfo->find(PARTY_TYPE::ARENA_DEFENCE) : nullptr;
    if (auto* party = parties ? parties->find(0) : nullptr) response(*party);
}

Request<> NetworkArenaRequests::SetArenaDefenceParty(Shared<Party> defenceParty) {
    return parties().SetParty(PARTY_TYPE::ARENA_DEFENCE, 0, defenceParty);
}

// ---- An attack ----

Request<bool> NetworkArenaRequests::EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                                               Callback<bool> response) {
    NetworkForm form("arenaEnter");
    form.AddField("stage", stage); // the player's league
    form.AddField("target", target_pzguid);
    form.AddField("revenge", bRevenge ? "TRUE" : "FALSE");
    form.AddField("battle_id", battleID);
    auto answer = co_await Ask<EnterArenaResult>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e, 10000);
        co_return response(false);
    }
    KVGlobalSettings::ARENA_AUTOMODE = answer->arenaAuto;
    userinfo->arenaCost = answer->arenaCost;
    response(true);
}

// playData is null if the player has given up.
Request<Shared<RewardInformation>, Shared<ArenaResultInfomation>> NetworkArenaRequests::LeaveArena(
    int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    NetworkForm form("arenaLeave");
    form.AddField("battle_result", result);
    if (playData) AddPlayData(form, *playData);
    form.AddField("replay_data", battleStatistics);
    auto answer = co_await Ask<ArenaLeaveResult>(form);
    if (!answer->r) co_return co_await RefusedFight(answer->e);
    response(answer->reward, answer->resultInfo);
    GiveRewardToUser(*answer->reward);
    if (answer->resultInfo) grow(userinfo->honor, answer->resultInfo->bonus_honor);
    co_await account().UpdateInfo();
}

Request<std::optional<std::string>> NetworkArenaRequests::GetArenaReplayData(
    bool bDefence, int64_t battleId, Callback<std::optional<std::string>> response) {
    NetworkForm form("getArenaBattleReplay");
    form.AddField("battle_type", bDefence ? "DEFENCE" : "ATTACK");
    form.AddField("battle_id", battleId);
    auto answer = co_await Ask<ReplayResult>(form);
    if (!answer->r) co_return Refused(*answer);
    response(answer->replay);
}

// ---- Reward, rankings, attacks on the player ----

Request<Shared<ArenaInfomation>, Shared<RewardInformation>> NetworkArenaRequests::GetArenaReward(
    Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) {
    auto answer = co_await Ask<ArenaRewardResult>(NetworkForm("getArenaReward"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    GiveRewardToUser(*answer->reward);
    if (lobbyNewInfo) lobbyNewInfo->arenaReward = false;
    response(answer->prevArenaInfo, answer->reward);
}

Request<ListOf<ArenaOpponentInformation>> NetworkArenaRequests::GetArenaUserRank(
    ARENA_RANK_TYPE listType, int page, Callback<ListOf<ArenaOpponentInformation>> response) {
    NetworkForm form("getArenaRankList");
    form.AddField("type", listType);
    form.AddField("page", page);
    auto answer = co_await Ask<ArenaListResult>(form);
    if (!answer->r) co_return Refused(*answer);
    response(answer->list);
}

Request<ListOf<ArenaOpponentInformation>> NetworkArenaRequests::GetArenaDefenceList(
    Callback<ListOf<ArenaOpponentInformation>> response) {
    auto answer = co_await Ask<ArenaListResult>(NetworkForm("getArenaDefenceLog"));
    if (!answer->r) co_return Refused(*answer);
    response(answer->list);
}

Request<ListOf<HallOfHonorInformation>, int> NetworkArenaRequests::GetHallOfHonor(
    HALL_OF_HONOR_MODE mode, int page, int limit, Callback<ListOf<HallOfHonorInformation>, int> response) {
    NetworkForm form("getHallOfHonor");
    form.AddField("mode", mode);
    form.AddField("page", page);
    form.AddField("limit", limit);
    auto answer = co_await Ask<HallOfHonorResultInfo>(form);
    if (!answer->r) co_return co_await TellPlayer(answer->e, 20000, "Text_OK");
    response(answer->infos, answer->totalPage);
}

RECORD_FROM(ArenaInfoResult, DefaultResult) { FIELDS(info, has_reward, arenaAuto, perfect_refresh); }
RECORD_FROM(ArenaOpponentInforesult, DefaultResult) { FIELDS(partyInfo, heroInfo, itemInfo, runeInfo); }
RECORD_FROM(EnterArenaResult, DefaultResult) { FIELDS(arenaCost, arenaAuto); }
RECORD_FROM(ArenaLeaveResult, DefaultResult) { FIELDS(reward, resultInfo); }
RECORD_FROM(ArenaRewardResult, DefaultResult) { FIELDS(prevArenaInfo, reward); }
RECORD_FROM(ArenaOpponentRefreshResult, DefaultResult) { FIELDS(opponents); }
RECORD_FROM(ArenaListResult, DefaultResult) { FIELDS(list); }
RECORD_FROM(HallOfHonorResultInfo, DefaultResult) { FIELDS(infos, totalPage); }

} // namespace game
