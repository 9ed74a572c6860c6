// Guild membership and management.
#include "client/data/Constants.h"
#include "client/model/GuildChat.h"
#include "client/model/requests/SocialRequests.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

struct GuildRecommendResult : DefaultResult {
    ListOf<GuildInfo> list = blank;
};
struct GuildInfoResult : DefaultResult {
    // May be null even when `r` is true. `GetGuildSearch` passes that null on, `GetGuildInfo`
    // replaces it with a new record.
    Shared<GuildInfo> info;
};
struct GuildJoinResult : DefaultResult {
    bool directJoined = false; // false: the guild's master decides
};

} // namespace

// ---- Finding guilds ----

// Returns null after a refusal or an unreadable answer. Some servers send guilds without "r": that is no refusal.
static ListOf<GuildInfo> guildsIn(const Shared<GuildRecommendResult>& answer) {
    // With `r` false, three guilds are returned as they are, but an empty list becomes null. With
    // `r` true, an empty list stays an empty list. The null test must come first, since the rest
    // reads `answer`.
    return answer && (answer->r || !answer->list->empty()) ? answer->list : nullptr;
}

Request<ListOf<GuildInfo>> NetworkGuildRequests::GetGuildRecommentList(bool joinable,
                                                                       Callback<ListOf<GuildInfo>> onResponse) {
    NetworkForm form("getGuildRecommendList");
    form.AddField("joinable", joinable ? "1" : "0");
    // Uses `ServerRequest` directly instead of `Ask`, so that `guildsIn` can judge the answer
    // itself. `Ask` followed by a check of `r` would drop the lists that come without it.
    auto res = co_await ServerRequest(form);
    onResponse(guildsIn(GetResultData<GuildRecommendResult>(*res)));
}

Request<ListOf<GuildInfo>> NetworkGuildRequests::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) {
    auto res = co_await ServerRequest(NetworkForm("getGuildAwaitingList"));
    // Follows the same path as `GetGuildRecommentList`: null for a failure, otherwise a list that
    // may be empty.
    onResponse(guildsIn(GetResultData<GuildRecommendResult>(*res)));
}

Request<Shared<GuildInfo>> NetworkGuildRequests::GetGuildSearch(std::string name,
                                                                Callback<Shared<GuildInfo>> onResponse) {
    NetworkForm form("getGuildSearch");
    form.AddField("name", name);
    // The fallback reports the same null as a refusal, so the caller has one failure value to
    // handle. It captures the callback by value and so doesn't depend on this function's
    // variables.
    auto answer = co_await AskOr<GuildInfoResult>([onResponse] { onResponse(nullptr); }, form);
    onResponse(answer->r ? answer->info : nullptr);
    if (!answer->r) Refused(*answer);
}

Request<Shared<GuildInfo>> NetworkGuildRequests::GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) {
    NetworkForm form("getGuildInfo");
    form.AddField("id", id);
    // Sent for the player's own guild alone, the one whose data is also kept in `userinfo` below.
    if (id == userinfo->guildId) form.AddField("syncmode", "true");
    auto answer = co_await AskOr<GuildInfoResult>([onResponse] { onResponse(nullptr); }, form);
    if (!answer->r) {
        onResponse(nullptr);
        co_return co_await RefusedBox(answer->e);
    }
    // An accepted answer may lack a guild. A new record takes its place, so after success the
    // callback gets a record and not null.
    const auto info = answer->info ? answer->info : make<GuildInfo>();
    // Must come before the comparison with the player's guild. If guild 42 is asked for and the
    // record has id 0, it becomes 42 here. Otherwise the player's own guild would not be
    // recognized and the copies in `userinfo` would stay old.
    if (info->id == 0) info->id = id;
    if (info->id == userinfo->guildId) {
        // Even if the answer lists no members, the player himself is one.
        if (!info->guild_members || info->guild_members->empty()) {
            auto self = make<GuildMemberInformation>();
            self->pzguid = userinfo->pzguid;
            self->name = userinfo->username;
            self->level = userinfo->level;
            info->guild_members = {self};
        }
        // The copies are updated before `onResponse`, so a callback that reads `userinfo` sees the
        // same guild as the one it is given. Loading another guild leaves them alone.
        userinfo->guildName = info->name;
        userinfo->guildEmblem = info->emblem;
        userinfo->lastUpdatedGuildInfo = info;
    }
    onResponse(info);
}

// ---- Joining and founding ----

Request<bool> NetworkGuildRequests::RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) {
    NetworkForm form("requestGuildJoin");
    form.AddField("id", id);
    // The callback gets false in three cases: the fallback runs, the server refuses, or the
    // application waits for the master. True means that the player is already a member.
    auto answer = co_await AskOr<GuildJoinResult>([onDirectJoined] { onDirectJoined(false); }, form);
    if (!answer->r) {
        onDirectJoined(false);
        co_return co_await TellPlayer(answer->e, 15000);
    }
    // Set just for a direct join, since an applicant is not yet a member, and before the callback,
    // which can then rely on the new id.
    if (answer->directJoined) userinfo->guildId = id;
    onDirectJoined(answer->directJoined);
}

Request<bool> NetworkGuildRequests::CancelGuildJoin(int64_t id, Callback<bool> onResponse) {
    NetworkForm form("cancelGuildJoin");
    form.AddField("id", id);
    auto answer = co_await Ask<DefaultResult>(form);
    // Runs on both paths, before `Refused`. No local list of applications is changed, so the
    // caller has to update what it shows.
    onResponse(answer->r);
    if (!answer->r) Refused(*answer);
}

Request<bool> NetworkGuildRequests::CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) {
    NetworkForm form("createGuild");
    // Blanks around the name are dropped: " Wolves " is sent as "Wolves".
    form.AddField("name", std::string(trimmed(name)));
    form.AddField("join_free", freeJoin ? "1" : "0");
    form.AddField("notice", localized("Text_NonGuild_Introduce"));
    form.AddField("introduce", localized("Text_Guild_BaseNotice"));
    auto answer = co_await AskOr<DefaultResult>([onResponse] { onResponse(false); }, form);
    if (!answer->r) {
        onResponse(false);
        co_return co_await TellPlayer(answer->e, 15000);
    }
    // Done after the refusal check, so a refused founding costs nothing, and before `onResponse`,
    // so the callback sees the reduced gold.
    grow(userinfo->gold, -Constants::GUILD_CREATION_PRICE); // the answer has no new total
    onResponse(true);
}

// ---- Management by the guild's master ----

// An empty argument leaves the guild's present text unchanged.
Request<> NetworkGuildRequests::UpdateGuildInfo(std::string notice, std::string introduce) {
    // Nothing to change, so no request is sent. As empty means unchanged, a text can't be erased
    // through this method.
    if (notice.empty() && introduce.empty()) co_return;
    NetworkForm form("updateGuildInfo");
    if (!notice.empty()) form.AddField("notice", notice);
    if (!introduce.empty()) form.AddField("introduce", introduce);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) ShowRefused(*answer);
}

Request<bool> NetworkGuildRequests::SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) {
    NetworkForm form("setGuildJoinType");
    form.AddField("free", bFree ? "true" : "false");
    auto answer = co_await Ask<DefaultResult>(form);
    // The callback comes first, so the screen can set its switch back before the box with the
    // reason opens.
    response(answer->r);
    if (answer->r) co_return;
    Refused(*answer);
    MessageBox::Tell(answer->e);
}

Request<bool> NetworkGuildRequests::AgreeGuildRequest(int64_t guild_id, int64_t pzguid, Callback<bool> onResponse) {
    NetworkForm form("agreeGuildRequest");
    form.AddField("id", guild_id);
    form.AddField("target", pzguid);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return ShowRefused(*answer);
    // Reached after success alone. A refusal is shown to the player and the callback is not run,
    // so callers can remove the applicant here without testing the value.
    onResponse(true);
}

Request<> NetworkGuildRequests::RejectGuildRequest(int64_t guild_id, int64_t pzguid) {
    NetworkForm form("rejectGuildRequest");
    form.AddField("id", guild_id);
    form.AddField("target", pzguid);
    // There is no callback. Code that needs the outcome sees just that the request has ended.
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) ShowRefused(*answer);
}

Request<bool> NetworkGuildRequests::ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) {
    NetworkForm form("exileGuildMember");
    // The form names the member and no guild. As with `AgreeGuildRequest`, the callback runs after
    // success alone.
    form.AddField("target", pzguid);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(true);
}

Request<> NetworkGuildRequests::ChangeGuildOwner(int64_t pzguid) {
    NetworkForm form("changeGuildOwner");
    form.AddField("target", pzguid);
    // Success changes no local record, so the guild must be loaded again to show its new master.
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) ShowRefused(*answer);
}

// ---- Leaving ----

Request<> NetworkGuildRequests::WithdrawalGuild() {
    const int64_t guild = userinfo->guildId; // read before the request, whose answer may set it to 0
    auto answer = co_await Ask<DefaultResult>(NetworkForm("withdrawalGuild"));
    if (!answer->r) co_return ShowRefused(*answer);
    // Sent once the server has agreed, to the id saved above. A refusal returns before this, so no
    // farewell appears and `guildId` stays.
    GuildChat::send(guild, localized("Text_GuildChat_LeaveGuild", userinfo->username));
    userinfo->guildId = 0;
}

Request<bool> NetworkGuildRequests::DeleteGuild(Callback<bool> onResponse) {
    auto answer = co_await Ask<DefaultResult>(NetworkForm("deleteGuild"));
    // Runs before `guildId` is cleared, so the callback still finds the old id in `userinfo`. In
    // `RequestGuildJoin` the id changes before the callback.
    onResponse(answer->r);
    if (!answer->r) co_return ShowRefused(*answer);
    userinfo->guildId = 0;
}

// ---- Borrowed heroes ----

Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> NetworkGuildRequests::
    GetGuildMemberLeaderInfo(
        int64_t pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    // Passes the work to the request for friends, which takes the same player id and callback.
    // This function is no coroutine itself: it returns that request directly, and moves `response`
    // because it doesn't need it afterwards.
    return social().GetFriendLeaderInfo(pzguid, std::move(response));
}

RECORD_FROM(GuildRecommendResult, DefaultResult) { FIELDS(list); }
RECORD_FROM(GuildInfoResult, DefaultResult) { FIELDS(info); }
RECORD_FROM(GuildJoinResult, DefaultResult) { FIELDS(directJoined); }

} // namespace game
