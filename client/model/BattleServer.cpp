#include "client/model/BattleServer.h"

#include <algorithm>

#include "client/model/BattleKind.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"

namespace game {

using Entry = Shared<BattleEntry>;

static DungeonLeaveReason reasonOf(const BattleEnd& end) {
    return end.result == BattleResult::WIN ? DungeonLeaveReason::CLEAR : DungeonLeaveReason::DEFEATED;
}

// ---- Stages ----

static Task<EntryAnswer> enterStage(Entry entry) {
    auto [isAccepted, hasGoldenCat] =
        co_await user().world().DungeonEnter(entry->world, entry->act, entry->stage, entry->enterParty,
                                             entry->difficult, isBattleRepeated());
    co_return EntryAnswer{isAccepted};
}

static Task<EndAnswer> leaveStage(BattleEnd end) {
    EndAnswer answer;
    if (const auto finish = co_await user().world().DungeonLeave(reasonOf(end), end.playData)) {
        answer.reward = finish->reward;
        answer.isFirstDefeat = finish->bFirstDefeat;
        answer.rankInfo = finish->rankInfo;
        answer.prevBestPlayTime = finish->prevBestPlayTime;
        answer.keysBack = finish->keysBack;
    }
    if (kindOf(end.world).progress) co_await user().world().GetWorldInfo(end.world);
    co_return answer;
}

static Task<> surrenderStage(BattleEnd end) {
    co_await user().world().DungeonLeave(DungeonLeaveReason::SURRENDER, nullptr, {}, end.isLoaded);
}

const BattleServer BattleServer::Stage = {enterStage, nullptr, leaveStage, surrenderStage};

// ---- Arena ----

static Task<EntryAnswer> enterArena(Entry entry) {
    co_return EntryAnswer{co_await user().arena().EnterArena(entry->arenaTargetPZGUID, entry->stage,
                                                             entry->bArenaRevenge, entry->arenaBattleID)};
}

static Task<EndAnswer> leaveArena(BattleEnd end) {
    EndAnswer answer;
    if (const auto& arena = user().arenaInfomation) {
        answer.myPrevScore = arena->score;
        const auto opponent = std::ranges::find(arena->opponents, end.opponent, [](auto& one) { return one->pzguid; });
        if (opponent != arena->opponents.end()) answer.enemyPrevScore = (*opponent)->score;
    }
    std::tie(answer.reward, answer.arenaResult) =
        co_await user().arena().LeaveArena(static_cast<int>(end.result), {}, end.playData, end.statistics);
    answer.isRefused = !answer.reward;
    co_return answer;
}

static Task<> surrenderArena(BattleEnd end) {
    co_await user().arena().LeaveArena(static_cast<int>(BattleResult::LOSE), {}, nullptr, end.statistics);
}

static Task<EndAnswer> leaveArenaTwo(BattleEnd) { co_return EndAnswer{.myPrevScore = 1000, .enemyPrevScore = 1000}; }

const BattleServer BattleServer::Arena = {enterArena, nullptr, leaveArena, surrenderArena};
// Battles in the second arena run on the device alone, without requests to the server.
const BattleServer BattleServer::ArenaTwo = {nullptr, nullptr, leaveArenaTwo, nullptr};

// ---- Guild ----

static Shared<GuildMemberInformation> mercenaryOf(const BattleEntry& entry) {
    return std::dynamic_pointer_cast<GuildMemberInformation>(entry.friendInfo);
}
static Task<EntryAnswer> enterRaid(Entry entry) {
    auto [isAccepted, error] = co_await user().guild().EnterGuildRaid(entry->enterParty, mercenaryOf(*entry));
    co_return EntryAnswer{isAccepted, error};
}
static Task<EntryAnswer> checkRaid(Entry entry) {
    auto [isAccepted, error] = co_await user().guild().EnterGuildRaidCheck(entry->enterParty, mercenaryOf(*entry));
    co_return EntryAnswer{isAccepted, error};
}
static int damageOf(const GuildRaidInfo& raid) { return raid.member_damage_dict.valueOr(user().userinfo->pzguid, 0); }
// The answer to LeaveGuildRaid contains neither damage nor reward. So this also requests the raid's new state: it has
// the player's damage in all zones, and shows whether a reward is ready.
static Task<EndAnswer> leaveRaid(BattleEnd end) {
    EndAnswer answer{.reward = make<RewardInformation>()};
    answer.isRefused = !co_await user().guild().LeaveGuildRaid(reasonOf(end), end.playData);
    if (answer.isRefused) co_return answer;
    const auto raid = co_await user().guild().GetGuildRaidInfo(user().userinfo->guildId);
    if (!raid) co_return answer;
    answer.raidDamage = std::max(0, damageOf(*raid) - (end.raid ? damageOf(*end.raid) : 0));
    if (!raid->hasRaidReward) co_return answer;
    answer.reward->gainedGuildPoints = co_await user().guild().RequestGuildRaidReward();
    if (answer.reward->gainedGuildPoints > 0)
        answer.reward->GUILD_POINT = std::max(user().userinfo->guildPoint, answer.reward->gainedGuildPoints);
    co_return answer;
}
static Task<EndAnswer> leavePractice(BattleEnd end) {
    co_return EndAnswer{.reward = make<RewardInformation>(), .raidDamage = end.damage};
}

static Task<EntryAnswer> enterWar(Entry entry) {
    co_return EntryAnswer{co_await user().guild().EnterGuildWarBattle(entry->arenaTargetPZGUID,
                                                                      static_cast<int>(entry->arenaBattleID),
                                                                      entry->enterParty)};
}
static Task<EntryAnswer> checkWar(Entry entry) {
    co_return EntryAnswer{co_await user().guild().EnterCheckGuildWarBattle(entry->arenaTargetPZGUID,
                                                                           static_cast<int>(entry->arenaBattleID),
                                                                           entry->enterParty)};
}
static Task<EndAnswer> leaveWar(BattleEnd end) {
    EndAnswer answer;
    std::tie(answer.reward, answer.guildWarResult) =
        co_await user().guild().LeaveGuildWarBattle(static_cast<int>(end.result), {}, end.playData, end.statistics);
    answer.isRefused = !answer.reward;
    co_return answer;
}

const BattleServer BattleServer::Raid = {enterRaid, checkRaid, leaveRaid, surrenderStage};
const BattleServer BattleServer::RaidPractice = {nullptr, nullptr, leavePractice, nullptr};
const BattleServer BattleServer::GuildWar = {enterWar, checkWar, leaveWar, surrenderStage};

// ---- World boss ----

static Task<EntryAnswer> enterWorldBoss(Entry entry) {
    auto [isAccepted, error] = co_await user().arena().EnterWorldBoss(entry->act, entry->WorldBossParties);
    co_return EntryAnswer{isAccepted, error};
}
static Task<EntryAnswer> checkWorldBoss(Entry entry) {
    auto [isAccepted, error] = co_await user().arena().EnterCheckWorldBoss(entry->act);
    // With an empty text, the player would be back in the lobby without knowing that he was refused.
    co_return EntryAnswer{isAccepted, error.empty() ? "Error_Refused" : error};
}
static Task<EndAnswer> leaveWorldBoss(BattleEnd end) { // always a defeat: the boss cannot be beaten
    const bool isTaken = co_await user().arena().LeaveWorldBoss(DungeonLeaveReason::DEFEATED, end.playData, end.act);
    co_return EndAnswer{.reward = make<RewardInformation>(), .isRefused = !isTaken};
}
static Task<> surrenderWorldBoss(BattleEnd end) {
    co_await user().arena().LeaveWorldBoss(DungeonLeaveReason::SURRENDER, nullptr, end.act);
}

const BattleServer BattleServer::WorldBoss = {enterWorldBoss, checkWorldBoss, leaveWorldBoss, surrenderWorldBoss};

} // namespace game
