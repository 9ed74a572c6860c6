// The daily activities of guild members and their rewards. Screens load the guild's data again after these requests.
#include "client/net/Ask.h"
#include "client/net/BuyResourceResult.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct GuildCheckRewardResult : DefaultResult {
    int checkReward = 0; // grade of the reward
};
struct GuildRankResult : DefaultResult {
    ListOf<GuildInfo> rank = blank;
};
// The guild's contribution of last week, and its rank.
struct GuildContributionRankReward : DefaultResult {
    int rank = 0;
    int weekContributionTotal = 0;
    int pct = 0;
};
struct GuildBuffResult : DefaultResult {
    int contribution = 0;
    // The keys of this map are ignored. `RequestGuildBuff` files the buffs under their own
    // `buff_type`.
    OrderedMap<std::string, Shared<BuffInfo>> world_buff;
};
struct GuildMarkResult : DefaultResult {
    int gold = 0;
};
struct GuildHistroyResult : DefaultResult {
    ListOf<GuildHistory> list = blank;
};
struct GuildPointResult : DefaultResult {
    int point = 0;
    int contrib = 0; // the player's contribution of yesterday
    bool refresh = false;
};

} // namespace

// ---- Attendance ----

Request<bool> NetworkGuildRequests::RequestGuildCheck(Callback<bool> onResponse) {
    // The callback runs on both paths, and before the refusal is shown, so the screen has already
    // reacted when the message comes.
    auto answer = co_await Ask<DefaultResult>(NetworkForm("requestGuildCheck"));
    onResponse(answer->r);
    if (!answer->r) ShowRefused(*answer);
}

Request<int> NetworkGuildRequests::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    auto answer = co_await Ask<GuildCheckRewardResult>(NetworkForm("requestGuildCheckReward"));
    // A refusal gives grade 0, so the callback can't tell it from an accepted answer whose
    // `checkReward` is 0.
    onRewardGrade(answer->r ? answer->checkReward : 0);
    if (!answer->r) ShowRefused(*answer);
}

// ---- Rank and contribution ----

Request<ListOf<GuildInfo>> NetworkGuildRequests::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    auto answer = co_await Ask<GuildRankResult>(NetworkForm("getGuildRankList"));
    if (!answer->r) ShowRefused(*answer);
    // Null means refused, while an empty list means that the server ranked no guilds. Callers must
    // test for null before they read the list. Here the refusal is shown before the callback runs.
    onResponse(answer->r ? answer->rank : nullptr);
}

Request<int, int, int> NetworkGuildRequests::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) {
    auto answer = co_await Ask<GuildContributionRankReward>(NetworkForm("requestGuildContributionRankReward"));
    if (!answer->r) {
        onResponse(0, 0, 0);
        co_return ShowRefused(*answer);
    }
    // The order is rank, `pct`, total, which differs from the order of the struct's fields. All
    // three are ints, so the compiler would not notice a swap, here or in a caller's lambda.
    onResponse(answer->rank, answer->pct, answer->weekContributionTotal);
}

// Returns -1 after a refusal, since 0 is a valid contribution.
Request<int> NetworkGuildRequests::RequestGuildContributionReward(Callback<int> onResponse) {
    // Uses the same result type as `RequestGuildContributionRankReward` but reads just the total.
    // A guild that contributed nothing gives 0, a refused request gives -1, so callers must check
    // for the negative value before they show or add the number.
    auto answer = co_await Ask<GuildContributionRankReward>(NetworkForm("requestGuildContributionReward"));
    onResponse(answer->r ? answer->weekContributionTotal : -1);
    if (!answer->r) ShowRefused(*answer);
}

// Unused: the server counts contributions itself.
Request<int> NetworkGuildRequests::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                                 DUNGEON_DIFFICULTY difficult, bool bWin,
                                                                 Callback<int> onResponse) {
    throw NotImplementedError("RequestGuildContributionScore");
}

// ---- Level, emblem, buff, history ----

Request<bool> NetworkGuildRequests::RequestGuildLevelUp(Callback<bool> onResponse) {
    // Reports success or refusal and changes no local record. The new level has to come from a
    // later load of the guild.
    auto answer = co_await Ask<DefaultResult>(NetworkForm("requestGuildLevelUp"));
    onResponse(answer->r);
    if (!answer->r) ShowRefused(*answer);
}

Request<bool> NetworkGuildRequests::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    NetworkForm form("setGuildEmblem");
    form.AddField("emblem", emblem);
    auto answer = co_await Ask<GuildMarkResult>(form);
    // The gold must be set before the callback, which may show it. The new emblem is not stored
    // here: `userinfo->guildEmblem` is set by `GetGuildInfo`, from the guild it loads.
    if (answer->r) userinfo->gold = answer->gold;
    onResponse(answer->r);
    if (!answer->r) ShowRefused(*answer);
}

Request<bool, int> NetworkGuildRequests::RequestGuildBuff(Callback<bool, int> onResponse) {
    auto answer = co_await Ask<GuildBuffResult>(NetworkForm("requestGuildBuff"));
    if (!answer->r) {
        // A refusal is reported as false with 0, and the local buffs stay as they were.
        onResponse(false, 0);
        co_return ShowRefused(*answer);
    }
    // Creates the map on first use. An existing map is kept, because the loop merges into it:
    // buffs of types that the answer doesn't mention must survive.
    if (!userinfo->world_buff) userinfo->world_buff.emplace();
    // Stored by type, so a renewed buff takes the place of the old one. If the player holds types
    // 1 and 2 and the answer has a buff of type 2, type 1 stays and type 2 is replaced.
    for (auto& [key, buff] : answer->world_buff) userinfo->world_buff->set(buff->buff_type, buff);
    onResponse(true, answer->contribution);
}

Request<ListOf<GuildHistory>> NetworkGuildRequests::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    auto answer = co_await Ask<GuildHistroyResult>(NetworkForm("getGuildHistory"));
    // Leaves without calling `onResponse`, unlike `RequestGuildRankInfo`, which passes null. A
    // caller gets a list or hears nothing.
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(answer->list);
}

// ---- Guild points ----

// Gives the player guild points for yesterday's contribution. The first value of the response is false if he gets none.
Request<bool, int, int> NetworkGuildRequests::GetGuildPointInfo(Callback<bool, int, int> response) {
    auto answer = co_await Ask<GuildPointResult>(NetworkForm("getGuildPoint"));
    // `r` is not examined here, and no refusal is shown: `refresh` decides what the caller sees.
    // With the defaults of `GuildPointResult` the callback gets false, 0, 0. Points come before
    // the contribution, and as both are ints, a swap would compile.
    response(answer->refresh, answer->point, answer->contrib);
}

Request<bool> NetworkGuildRequests::BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) {
    NetworkForm form("buyResource");
    // The product type alone selects what is bought. No price or amount is sent.
    form.AddField("type", type);
    auto answer = co_await Ask<BuyResourceResult>(form);
    if (!answer->r) Refused(*answer);
    // Runs on both paths, after `Refused` has dealt with a refusal. The method reads nothing but
    // `r` and `e` of the answer's base, if at all, and stores no new balance itself.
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
