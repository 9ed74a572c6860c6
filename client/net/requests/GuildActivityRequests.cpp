// What members do for their guild day by day, and what they get for it. The guild itself is fetched anew
// after most of it.
#include "client/net/Ask.h"
#include "client/net/BuyResourceResult.h"

namespace game {
namespace {

struct GuildCheckRewardResult : DefaultResult {
    int checkReward = 0; // its grade
};
struct GuildRankResult : DefaultResult {
    ListOf<GuildInfo> rank;
};
struct GuildContributionRankReward : DefaultResult { // of last week
    int rank = 0;
    int weekContributionTotal = 0;
    int pct = 0;
};
struct GuildBuffResult : DefaultResult {
    int contribution = 0;
    OrderedMap<std::string, Shared<BuffInfo>> world_buff;
};
struct GuildMarkResult : DefaultResult {
    int gold = 0;
};
struct GuildHistroyResult : DefaultResult {
    ListOf<GuildHistory> list;
};
struct GuildPointResult : DefaultResult {
    int point = 0;
    int contrib = 0; // of yesterday
    bool refresh = false;
};

} // namespace

// ---- Attendance ----

Task<> UserDataManagerNetwork::RequestGuildCheck(Callback<bool> onResponse) {
    auto answer = co_await Ask<DefaultResult>(NetworkForm("requestGuildCheck"));
    if (!answer) co_return;
    onResponse(answer->r);
    if (!answer->r) ShowRefused(*answer);
}

Task<> UserDataManagerNetwork::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    auto answer = co_await Ask<GuildCheckRewardResult>(NetworkForm("requestGuildCheckReward"));
    if (!answer) co_return;
    onRewardGrade(answer->r ? answer->checkReward : 0);
    if (!answer->r) ShowRefused(*answer);
}

// ---- Rank and contribution ----

Task<> UserDataManagerNetwork::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    auto answer = co_await Ask<GuildRankResult>(NetworkForm("getGuildRankList"));
    if (!answer) co_return;
    if (!answer->r) ShowRefused(*answer);
    onResponse(answer->r ? answer->rank : nullptr);
}

Task<> UserDataManagerNetwork::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) {
    auto answer = co_await Ask<GuildContributionRankReward>(NetworkForm("requestGuildContributionRankReward"));
    if (!answer) co_return;
    if (!answer->r) {
        onResponse(0, 0, 0);
        co_return ShowRefused(*answer);
    }
    onResponse(answer->rank, answer->pct, answer->weekContributionTotal);
}

// A week without any contribution is no failure.
Task<> UserDataManagerNetwork::RequestGuildContributionReward(Callback<int> onResponse) {
    auto answer = co_await Ask<GuildContributionRankReward>(NetworkForm("requestGuildContributionReward"));
    if (!answer) co_return;
    onResponse(answer->r ? answer->weekContributionTotal : -1);
    if (!answer->r) ShowRefused(*answer);
}

// Only the game without a server counts it itself.
Task<> UserDataManagerNetwork::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                             DUNGEON_DIFFICULTY difficult, bool bWin,
                                                             Callback<int> onResponse) {
    throw NotImplementedError("RequestGuildContributionScore");
}

// ---- Level, emblem, buff, history ----

Task<> UserDataManagerNetwork::RequestGuildLevelUp(Callback<bool> onResponse) {
    auto answer = co_await Ask<DefaultResult>(NetworkForm("requestGuildLevelUp"));
    if (!answer) co_return;
    onResponse(answer->r);
    if (!answer->r) ShowRefused(*answer);
}

Task<> UserDataManagerNetwork::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    NetworkForm form("setGuildEmblem");
    form.AddField("emblem", emblem);
    auto answer = co_await Ask<GuildMarkResult>(form);
    if (!answer) co_return;
    if (answer->r) userinfo->gold = answer->gold;
    onResponse(answer->r);
    if (!answer->r) ShowRefused(*answer);
}

Task<> UserDataManagerNetwork::RequestGuildBuff(Callback<bool, int> onResponse) {
    auto answer = co_await Ask<GuildBuffResult>(NetworkForm("requestGuildBuff"));
    if (!answer) co_return;
    if (!answer->r) {
        onResponse(false, 0);
        co_return ShowRefused(*answer);
    }
    if (!userinfo->world_buff) userinfo->world_buff.emplace();
    for (auto& [key, buff] : answer->world_buff) userinfo->world_buff->set(buff->buff_type, buff);
    onResponse(true, answer->contribution);
}

Task<> UserDataManagerNetwork::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    auto answer = co_await Ask<GuildHistroyResult>(NetworkForm("getGuildHistory"));
    if (!answer) co_return;
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(answer->list);
}

// ---- Guild points ----

// Pays yesterday's out, once; who asks again, or is refused, hears of no new ones.
Task<> UserDataManagerNetwork::GetGuildPointInfo(Callback<bool, int, int> response) {
    auto answer = co_await Ask<GuildPointResult>(NetworkForm("getGuildPoint"));
    if (answer) response(answer->refresh, answer->point, answer->contrib);
}

Task<> UserDataManagerNetwork::BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) {
    NetworkForm form("buyResource");
    form.AddField("type", type);
    auto answer = co_await Ask<BuyResourceResult>(form);
    if (!answer) co_return;
    if (!answer->r) Refused(*answer);
    response(answer->r);
}

RECORD_FROM(GuildCheckRewardResult, DefaultResult) { FIELDS(checkReward); }
RECORD_FROM(GuildRankResult, DefaultResult) { FIELDS(rank); }
RECORD_FROM(GuildContributionRankReward, DefaultResult) { FIELDS(rank, weekContributionTotal, pct); }
RECORD_FROM(GuildBuffResult, DefaultResult) { FIELDS(contribution, world_buff); }
RECORD_FROM(GuildMarkResult, DefaultResult) { FIELDS(gold); }
RECORD_FROM(GuildHistroyResult, DefaultResult) { FIELDS(list); }
RECORD_FROM(GuildPointResult, DefaultResult) { FIELDS(point, contrib, refresh); }

} // namespace game
