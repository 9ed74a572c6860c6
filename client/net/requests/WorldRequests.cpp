// Progress in the worlds' stages, and entering and leaving a stage.
#include "client/model/PlayerSession.h"
#include "client/model/StageProgress.h"
#include "client/model/requests/AccountRequests.h"
#include "client/net/Ask.h"
#include "client/net/requests/NetworkWorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"

namespace game {
namespace {

struct WorldInfoResult : DefaultResult {
    UserDataManager::ActInfos worldInfos;
};
struct WorldBuffResult : DefaultResult {
    OrderedMap<std::string, Shared<BuffInfo>> world_buff;
};
struct DungeonOpenInfo : DefaultResult {
    DateTime close_date;
};
struct DungeonEnterResult : DefaultResult {
    int dungeonCost = 0;
    int goldenticket = 0;
    int adventCost = 0;
    int guerillaCost = 0;
    bool goldencat_mode = false;
    std::optional<std::vector<Shared<RewardInfo>>> rewards;
};
struct DungeonLeaveResult : DefaultResult {
    Shared<RewardInformation> battleReward = blank;
    bool bFirstDefeat = false;
    int prevBestPlayTime = 0;
    Shared<DungeonRankInfo> rankInfo;
};
struct DungeonRankResult : DefaultResult {
    ListOf<DungeonRankInfo> rankInfos = blank;
};
struct UnlockedPropDungeonResult : DefaultResult {
    OrderedMap<std::string, DateTime> info;
};

} // namespace

Task<> UserDataManagerNetwork::RequireCurrentVersion() {
    const bool needsUpdate = co_await account().CheckVersion();
    if (!needsUpdate) co_return;
    co_await TellPlayer("Text_NeedUpdate", 10000, "Text_OK");
    loadScene(1);
    co_await stopHere();
}

Request<> NetworkWorldRequests::GetWorldInfo(WORLD_TYPE world) {
    co_await RequireCurrentVersion();
    NetworkForm form("getWorldInfo");
    form.AddField("world_type", world);
    auto answer = co_await Ask<WorldInfoResult>(std::move(form));
    ActInfos* infos = GetActInfos(world);
    if (!answer->r) {
        Refused(*answer);
        if (world != WORLD_TYPE::DUNGEON || !infos->empty()) co_return;
        // Most features of the town are unlocked by stages that the player has won. Without the list of stages all of
        // them would stay locked, so the player is asked whether to try again.
        const int session = PlayerSession::Number();
        co_await NetworkUtilFunctions::AskWhetherToRetry(answer->e);
        if (session == PlayerSession::Number()) co_await GetWorldInfo(world);
        co_return;
    }
    if (!infos) co_return;
    if (world == WORLD_TYPE::DUNGEON) markNewStages(*infos, answer->worldInfos);
    *infos = std::move(answer->worldInfos);
    // The tutorial ends when stage 1-5 is won, even if the player has skipped its last step. Until then his heroes
    // cannot die.
    const auto last = GetStageInfo(WORLD_TYPE::DUNGEON, 1, 5, DUNGEON_DIFFICULTY::EASY);
    if (last && last->clear) bTutorialEnd = true;
}

Request<> NetworkWorldRequests::GetWorldBuffInfo() {
    auto answer = co_await Ask<WorldBuffResult>(NetworkForm("getWorldBuffInfo"));
    if (!answer->r) {
        log::info("{0}", answer->e);
        co_return co_await TellPlayer(answer->e, 15000, "Text_OK");
    }
    if (!userinfo->world_buff) userinfo->world_buff.emplace();
    for (auto& [key, buff] : answer->world_buff) userinfo->world_buff->set(buff->buff_type, buff);
}

Request<> NetworkWorldRequests::GetDungeonOpenInfo(WORLD_TYPE world, bool bShowMsg) {
    NetworkForm form("getDungeonOpenInfo");
    form.AddField("world_type", world);
    auto answer = co_await Ask<DungeonOpenInfo>(std::move(form));
    if (!answer->r) {
        log::info("{0}", answer->e);
        if (bShowMsg) co_await TellPlayer(answer->e, 15000, "Text_OK");
        co_return;
    }
    dungeonCloseTimes.set(world, answer->close_date);
}

Request<bool, bool> NetworkWorldRequests::DungeonEnter(WORLD_TYPE world, int act, int stage, Shared<Party> enterParty,
                                                       DUNGEON_DIFFICULTY difficulty, bool isAutoRepeat,
                                                       Callback<bool, bool> responseSuccess) {
    co_await RequireCurrentVersion();
    SetGoldenCatCoinCurrentBattle(0);
    NetworkForm form("dungeonEnter");
    form.AddField("world_type", world);
    form.AddField("chapter", act);
    form.AddField("stage", stage);
    form.AddField("difficulty", difficulty);
    form.AddField("partyLeader", enterParty->leader);
    for (int slot = 0; slot < 4; slot++) form.AddField("partyMembers[]", enterParty->Get(slot));
    form.AddField("isAutoRepeat", isAutoRepeat ? "True" : "False");
    auto answer = co_await Ask<DungeonEnterResult>(std::move(form));
    if (!answer->r) {
        co_await RefusedBox(answer->e);
        co_return responseSuccess(false, false);
    }
    userinfo->dungeonCost = answer->dungeonCost;
    userinfo->goldenticket = answer->goldenticket;
    userinfo->adventCost = answer->adventCost;
    userinfo->guerillaCost = answer->guerillaCost;
    battleRewards = answer->rewards;
    responseSuccess(true, answer->goldencat_mode);
}

void UserDataManagerNetwork::AddPlayData(NetworkForm& form, const UserPlayData& playData) const {
    form.AddField("play_data", toJson(playData));
    form.AddField("coins", loot_battle_coins);
    form.AddField("cat_died", playData.cat_died ? "true" : "false");
    form.AddField("clear_zone", playData.clear_zone);
    form.AddField("zone_count", playData.zone_count);
}

// If the server refuses, the game quits, because the battle can neither end nor go on. Only if the battle could not be
// loaded (isLoaded is false), the player returns to the lobby.
Request<Shared<DungeonFinishInfo>> NetworkWorldRequests::DungeonLeave(
    DungeonLeaveReason reason, Shared<UserPlayData> playData, Callback<Shared<DungeonFinishInfo>> responseSuccess,
    bool isLoaded) {
    NetworkForm form("dungeonLeave");
    form.AddField("reason", reason);
    if (playData) AddPlayData(form, *playData);
    auto answer = co_await Ask<DungeonLeaveResult>(std::move(form));
    if (!answer->r) {
        Refused(*answer);
        if (isLoaded) co_await NetworkFail(answer->e);
        co_return battleRewards.reset();
    }
    auto finish = make<DungeonFinishInfo>();
    finish->reward = answer->battleReward;
    finish->bFirstDefeat = answer->bFirstDefeat;
    finish->prevBestPlayTime = answer->prevBestPlayTime;
    finish->rankInfo = answer->rankInfo;
    GiveRewardToUser(*finish->reward);
    co_await account().UpdateInfo();
    responseSuccess(finish);
    battleRewards.reset();
    userinfo->soulDungeonCost = answer->soulDungeonCost; // UpdateInfo() has overwritten this value
}

Request<bool> NetworkWorldRequests::DungeonRevive(Callback<bool> response) {
    auto answer = co_await Ask<DefaultResult>(NetworkForm("dungeonRevive"));
    if (!answer->r) Refused(*answer);
    response(answer->r);
}

Request<bool, ListOf<DungeonRankInfo>> NetworkWorldRequests::GetDungeonRankInfo(
    DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
    Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) {
    NetworkForm form("getDungeonRankInfo");
    form.AddField("mode", mode);
    form.AddField("world_type", world);
    form.AddField("chapter", act);
    form.AddField("stage", stage);
    form.AddField("difficulty", difficulty);
    auto res = co_await ServerRequest(std::move(form));
    log::info("{0}", res->jsonString);
    auto answer = GetResultData<DungeonRankResult>(*res);
    if (!answer) co_await NetworkFail();
    if (!answer->r) {
        Refused(*answer);
        responseSuccess(false, nullptr);
        co_return;
    }
    responseSuccess(true, answer->rankInfos);
}

Request<Shared<OrderedMap<int, DateTime>>> NetworkWorldRequests::GetUnlockedPropDungeonInfo(
    Callback<Shared<OrderedMap<int, DateTime>>> response) {
    auto answer = co_await Ask<UnlockedPropDungeonResult>(NetworkForm("prop/getInfo"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    auto unlocked = make<OrderedMap<int, DateTime>>();
    for (auto& [number, date] : answer->info) {
        if (int prop = toIntOr(number, -1); prop >= 0) unlocked->set(prop, date);
        else log::error("Invalid dungeon number \"{0}\"", number);
    }
    response(unlocked);
}

Request<bool> NetworkWorldRequests::UnlockPropDungeon(int propNo, Callback<bool> response) {
    NetworkForm form("prop/open");
    form.AddField("prop", propNo);
    auto answer = co_await Ask<DefaultResult>(std::move(form));
    response(answer->r);
    if (!answer->r) co_await RefusedBox(answer->e);
}

RECORD_FROM(WorldInfoResult, DefaultResult) { FIELDS(worldInfos); }
RECORD_FROM(WorldBuffResult, DefaultResult) { FIELDS(world_buff); }
RECORD_FROM(DungeonOpenInfo, DefaultResult) { FIELDS(close_date); }
RECORD_FROM(DungeonEnterResult, DefaultResult) {
    FIELDS(dungeonCost, goldenticket, adventCost, guerillaCost, goldencat_mode, rewards);
}
RECORD_FROM(DungeonLeaveResult, DefaultResult) { FIELDS(battleReward, bFirstDefeat, prevBestPlayTime, rankInfo); }
RECORD_FROM(DungeonRankResult, DefaultResult) { FIELDS(rankInfos); }
RECORD_FROM(UnlockedPropDungeonResult, DefaultResult) { FIELDS(info); }

} // namespace game
