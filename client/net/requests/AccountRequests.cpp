// Requests for the player's account, and for the lobby: closed features, badges and events.
#include "client/net/Ask.h"
#include "client/net/requests/NetworkAccountRequests.h"
#include "client/net/requests/NetworkQuestRequests.h"
#include "client/platform/CSAnalyzer.h"
#include "client/platform/PlatformScript.h"
#include "client/records/EventRecords.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"

namespace game {
namespace {

struct UpdateInfoResult : DefaultResult {
    int dungeonCost = 0;
    int arenaCost = 0;
    int goldenticket = 0;
    int guerillaCost = 0;
    int adventCost = 0;
    int level = 0;
    int exp = 0;
    DateTime dungeonUpdateTS;
    DateTime arenaUpdateTS;
    DateTime adventUpdateTS;
    int gold = 0;
    int awaitingFriendCount = 0;
    int guildPoint = 0;
    int soulcoin = 0;
    OrderedMap<std::string, Shared<DailyBonusInfo>> daily_bonus_info;
};
struct SetNicknameResult : DefaultResult {
    std::string nickname;
};
struct SetPlayerLeaderResult : DefaultResult {
    int64_t newLeader = 0;
};
struct NoticeResult : DefaultResult {
    ListOf<NoticeInformation> notices = blank;
};
struct ServerLockInfoResult : DefaultResult {
    Shared<ServerLockInfo> serverLockInfo = blank;
};
struct LobbyNewResult : DefaultResult, LobbyNewInfo {};
struct HotTimeEventsResult : DefaultResult {
    std::vector<Shared<HotTimeInfo>> hot_times;
};

} // namespace

Request<> NetworkAccountRequests::UpdateInfo() {
    auto answer = co_await Ask<UpdateInfoResult>(NetworkForm("updateInfo"));
    if (!answer->r) co_return Refused(*answer);
    if (!userinfo) {
        log::error("UpdateInfo was answered before a login");
        co_await NetworkFail();
    }
    userinfo->dungeonCost = answer->dungeonCost;
    userinfo->arenaCost = answer->arenaCost;
    userinfo->goldenticket = answer->goldenticket;
    userinfo->adventCost = answer->adventCost;
    userinfo->gold = answer->gold;
    // If the answer does not contain when the last key came, the present time is used. The default, the earliest
    // possible date, would give the player the next key at once.
    const auto orNow = [](DateTime last) { return last == DateTime() ? Now() : last; };
    userinfo->dungeonUpdateTS = orNow(answer->dungeonUpdateTS);
    userinfo->arenaUpdateTS = orNow(answer->arenaUpdateTS);
    userinfo->adventUpdateTS = orNow(answer->adventUpdateTS);
    userinfo->guildPoint = answer->guildPoint;
    userinfo->guerillaCost = answer->guerillaCost;
    userinfo->soulcoin = answer->soulcoin;
    const int before = userinfo->level;
    if (answer->level > 0) userinfo->level = answer->level; // 0: the answer leaves it out
    NoteNewLevels(before);
    userinfo->exp = answer->exp;
    hasNewFriendEvent = answer->awaitingFriendCount > 0;
    SetDailyBonusInfo(answer->daily_bonus_info);
}

Request<bool> NetworkAccountRequests::SetNickname(std::string nickname, Callback<bool> responseSuccesss) {
    NetworkForm form("setNickname");
    form.AddField("nickname", nickname);
    auto answer = co_await Ask<SetNicknameResult>(std::move(form));
    if (answer->nickname.empty()) answer->nickname = nickname; // some answers do not repeat the name
    if (answer->r) {
        userinfo->username = answer->nickname;
        DeleteMailBoxLocal(); // the player is new, so the stored mails belong to somebody else
        bFirstConnection = true;
    } else {
        co_await RefusedBox(answer->e, 10000);
    }
    responseSuccesss(answer->r);
    if (!answer->r) co_return;
    CSAnalyzer::SetUserId(answer->nickname);
    CSAnalyzer::FirstTimeExperience("FirstLogin");
}

Request<bool> NetworkAccountRequests::BuyNickNameChange(std::string name, Callback<bool> responseSuccess) {
    NetworkForm form("buyNicknameChange");
    form.AddField("nickname", name);
    auto answer = co_await Ask<SetNicknameResult>(std::move(form));
    if (answer->nickname.empty()) answer->nickname = name; // some answers do not repeat the name
    if (answer->r) {
        userinfo->username = answer->nickname;
    } else {
        Refused(*answer);
        co_await TellPlayer(answer->e, 15000, "Text_OK");
    }
    responseSuccess(answer->r);
}

Request<bool> NetworkAccountRequests::SetPlayerLeader(int64_t id, Callback<bool> responseSuccess) {
    NetworkForm form("setLeaderHero");
    form.AddField("slot", id);
    auto answer = co_await Ask<SetPlayerLeaderResult>(std::move(form));
    if (answer->r) userinfo->leaderHeroID = answer->newLeader != 0 ? answer->newLeader : id;
    else Refused(*answer);
    responseSuccess(answer->r);
}

Request<ListOf<NoticeInformation>> NetworkAccountRequests::RequestNotice(Callback<ListOf<NoticeInformation>> response) {
    auto answer = co_await Ask<NoticeResult>(NetworkForm("getCurrentNotice"));
    const bool isRefused = !answer->r && answer->notices->empty(); // some servers send notices without "r"
    response(isRefused ? nullptr : answer->notices);
}

Request<bool> NetworkAccountRequests::Unregister(Callback<bool> responseSuccess) {
    NetworkForm form("unRegister");
    form.AddField("push_token", PlatformScript::PushToken());
    form.AddField("os", osString());
    auto answer = co_await Ask<DefaultResult>(std::move(form));
    if (!answer->r) Refused(*answer);
    responseSuccess(answer->r);
}

// ---- The lobby ----

Request<> NetworkAccountRequests::UpdateServerLockInfo() {
    auto answer = co_await Ask<ServerLockInfoResult>(NetworkForm("lockInfo"));
    if (!answer->r) {
        Refused(*answer);
        MessageBox::Tell(answer->e);
        co_return;
    }
    serverLockInfo = answer->serverLockInfo;
}

Request<> NetworkAccountRequests::GetLobbyNewInfo(bool bShowMsg) {
    auto answer = co_await Ask<LobbyNewResult>(NetworkForm("getLobbyNewInfo"));
    if (!answer->r && !bShowMsg) co_return Refused(*answer);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    lobbyNewInfo = make<LobbyNewInfo>(*answer);
}

Request<bool> NetworkQuestRequests::GetHotTimeEvents(Callback<bool> response) {
    auto answer = co_await Ask<HotTimeEventsResult>(NetworkForm("getHotTimeEvents"));
    if (answer->r) hotTimeInfos = answer->hot_times;
    response(answer->r);
}

// ---- Reports, whose answers are not read ----

Request<> NetworkAccountRequests::WriteEvent(std::string type, std::string param) {
    NetworkForm form("writeEvent");
    form.AddField("type", type);
    form.AddField("param", param);
    co_await ServerRequest(std::move(form));
    log::info("[WriteEvent] {0}, {1}", type, param);
}

Request<> NetworkAccountRequests::SendClientLog(std::string obj) {
    if (!userinfo) co_return;
    NetworkForm form("writeLog");
    form.AddField("log", obj);
    // An uncaught error would become a log entry, which this same request would send.
    const Outcome sent = co_await outcomeOf(ServerRequest(std::move(form), {}, {.ignoreHandling = true}));
    if (sent == Outcome::Failed) log::warning("A log entry could not be sent");
}

RECORD_FROM(UpdateInfoResult, DefaultResult) {
    FIELDS(dungeonCost, arenaCost, goldenticket, guerillaCost, adventCost, level, exp, dungeonUpdateTS, arenaUpdateTS,
           adventUpdateTS, gold, awaitingFriendCount, guildPoint, soulcoin, daily_bonus_info);
}
RECORD_FROM(SetNicknameResult, DefaultResult) { FIELDS(nickname); }
RECORD_FROM(SetPlayerLeaderResult, DefaultResult) { FIELDS(newLeader); }
RECORD_FROM(NoticeResult, DefaultResult) { FIELDS(notices); }
RECORD_FROM(ServerLockInfoResult, DefaultResult) { FIELDS(serverLockInfo); }
RECORD_FROM(LobbyNewResult, DefaultResult) {
    FIELDS(guildArena, guildRaid, guildAttendance, guildAttendanceReward, guildContributionReward, towerReset,
           culvertReset, arenaReward);
}
RECORD_FROM(HotTimeEventsResult, DefaultResult) { FIELDS(hot_times); }

} // namespace game
