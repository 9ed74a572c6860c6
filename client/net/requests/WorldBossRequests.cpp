// The world boss: players fight it with several parties for the highest score.
#include "client/data/UtilRewards.h"
#include "client/net/Ask.h"
#include "client/net/PartyResults.h"
#include "client/net/requests/NetworkArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {
namespace {

struct WorldBossInfoResult : DefaultResult {
    Shared<WorldBossInfo> info = blank;
};
struct WorldBossHighRankResult : DefaultResult {
    OrderedMap<std::string, std::string> info; // score by rank, both in decimal
};
struct WorldBossRewardResult : DefaultResult {
    int64_t rank = 0;
    double rank_percent = 0;
    int64_t score = 0;
};
struct WorldBossRankListResult : DefaultResult {
    Shared<WorldBossRankInfo> myInfo = blank;
    ListOf<WorldBossRankInfo> rankList = blank;
};

} // namespace

Request<bool, Shared<WorldBossInfo>> NetworkArenaRequests::GetWorldBossInfo(
    Callback<bool, Shared<WorldBossInfo>> response, bool bShowMsg) {
    auto answer = co_await Ask<WorldBossInfoResult>(NetworkForm("worldBoss/getWorldBossInfo"));
    if (!answer->r) co_return bShowMsg ? ShowRefused(*answer) : Refused(*answer);
    myWorldBossCostCnt = answer->info->EnterCount;
    worldbossInfo = answer->info;
    response(true, answer->info);
}

// ---- A fight. Requests wait until the player has closed the error box, since the next scene would remove it. ----

Request<bool, std::string> NetworkArenaRequests::EnterWorldBoss(int boss_id, std::vector<Shared<Party>> enterParties,
                                                                Callback<bool, std::string> onResponse) {
    NetworkForm form("worldBoss/worldBossEnter");
    form.AddField("boss_id", boss_id);
    for (size_t i = 0; i < enterParties.size(); i++) {
        const std::string number = "_" + std::to_string(i);
        form.AddField("leader" + number, enterParties[i]->leader);
        for (int slot = 0; slot < 6; slot++)
            form.AddField("slot" + std::to_string(slot) + number, enterParties[i]->Get(slot));
    }
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e, 10000);
    if (!partyInfo) partyInfo.emplace();
    auto& parties = (*partyInfo)[UtilFunctions::GetWorldBossPartyType(boss_id)];
    for (size_t i = 0; i < enterParties.size(); i++) parties.set(static_cast<int>(i), enterParties[i]);
    onResponse(true, answer->e);
}

Request<bool, std::string> NetworkArenaRequests::EnterCheckWorldBoss(int boss_id,
                                                                     Callback<bool, std::string> onResponse) {
    NetworkForm form("worldBoss/worldBossEnterCheck");
    form.AddField("boss_id", boss_id);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) Refused(*answer);
    onResponse(answer->r, answer->e);
}

// Returns the score that each rank requires.
Request<bool, Shared<OrderedMap<int64_t, int64_t>>> NetworkArenaRequests::GetWorldBossScore(
    int boss_id, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) {
    NetworkForm form("worldBoss/getWorldBossScore");
    form.AddField("boss_id", boss_id);
    auto answer = co_await Ask<WorldBossHighRankResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e, 10000);
    auto scores = make<OrderedMap<int64_t, int64_t>>();
    for (auto& [rank, score] : answer->info) {
        auto place = tryInt64(rank), points = tryInt64(score);
        if (place && points) scores->set(*place, *points);
        else log::error("Invalid score entry: rank \"{0}\", score \"{1}\"", rank, score);
    }
    response(true, scores);
}

Request<bool> NetworkArenaRequests::LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                   int boss_id, Callback<bool> response) {
    NetworkForm form("worldBoss/worldBossLeave");
    form.AddField("reason", reason);
    form.AddField("play_data", playData ? toJson(*playData) : "");
    form.AddField("boss_id", boss_id);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return co_await RefusedFight(answer->e);
    log::info("{0}", answer->r);
    response(true);
}

// ---- Reward and rankings ----

// Returns the rank and the score of the last season. The reward itself comes by mail.
Request<bool, int64_t, double, int64_t> NetworkArenaRequests::GetWorldBossReward(
    int boss_id, Callback<bool, int64_t, double, int64_t> response) {
    NetworkForm form("worldBoss/requestWorldBossReward");
    form.AddField("boss_id", boss_id);
    auto answer = co_await Ask<WorldBossRewardResult>(form);
    if (!answer->r) co_return ShowRefused(*answer);
    response(true, answer->rank, answer->rank_percent, answer->score);
}

Request<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> NetworkArenaRequests::GetWorldBossRankList(
    int boss_id, std::string type, int page, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) {
    NetworkForm form("worldBoss/getWorldBossRankList");
    form.AddField("boss_id", boss_id);
    form.AddField("type", type);
    form.AddField("page", page);
    auto answer = co_await Ask<WorldBossRankListResult>(form);
    if (!answer->r) co_return ShowRefused(*answer);
    if (WorldBossRankInfo& own = *answer->myInfo; own.pzguid == 0) { // the player has no rank yet
        own.pzguid = userinfo->pzguid;
        own.userName = userinfo->username;
        own.userLevel = userinfo->level;
        if (const auto leader = charInfo->valueOr(userinfo->leaderHeroID, nullptr)) own.leader_vnum = leader->vnum;
    }
    response(answer->myInfo, answer->rankList);
}

Request<ListOf<Party>, ById<CharacterInformation>> NetworkArenaRequests::GetWorldBossPartyInfo(
    int boss_id, int64_t target, bool bPrev, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    NetworkForm form("worldBoss/getWorldBossPartyInfo");
    form.AddField("boss_id", boss_id);
    form.AddField("target", target);
    form.AddField("prev", bPrev ? "True" : "False");
    auto answer = co_await Ask<TargetPartyInfoResult>(form);
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(make<std::vector<Shared<Party>>>(answer->parties()),
               equippedHeroes(answer->heroInfo, answer->itemInfo, answer->runeInfo));
}

RECORD_FROM(WorldBossInfoResult, DefaultResult) { FIELDS(info); }
RECORD_FROM(WorldBossHighRankResult, DefaultResult) { FIELDS(info); }
RECORD_FROM(WorldBossRewardResult, DefaultResult) { FIELDS(rank, rank_percent, score); }
RECORD_FROM(WorldBossRankListResult, DefaultResult) { FIELDS(myInfo, rankList); }

} // namespace game
