#include <algorithm>

#include "client/data/UtilRewards.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/WorldBossSeason.h"
#include "client/emulation/requests/EmulatedArenaRequests.h"
#include "client/model/PartyRules.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"

namespace game {

Request<bool, Shared<WorldBossInfo>> EmulatedArenaRequests::GetWorldBossInfo(
    Callback<bool, Shared<WorldBossInfo>> response, bool) {
    co_await WaitForRandom();
    worldbossInfo = WorldBossSeason::Of(*this).Info();
    myWorldBossCostCnt = worldbossInfo->EnterCount;
    response(true, worldbossInfo);
    co_await nextFrame();
}

// ---- A fight ----

Request<bool, std::string> EmulatedArenaRequests::EnterWorldBoss(int boss_id, std::vector<Shared<Party>> enterParties,
                                                                 Callback<bool, std::string> onResponse) {
    co_await WaitForRandom();
    if (!WorldBossSeason::Of(*this).HasEntries()) co_return onResponse(false, "Text_WorldBoss_EnterFail");
    if (!partyInfo) partyInfo.emplace();
    auto& parties = (*partyInfo)[UtilFunctions::GetWorldBossPartyType(boss_id)];
    for (int number = 0; auto& party : enterParties) parties.set(number++, party);
    onResponse(true, "");
    co_await nextFrame();
}

// Called when the battle has been loaded. From now on the entry counts as used.
Request<bool, std::string> EmulatedArenaRequests::EnterCheckWorldBoss(int boss_id,
                                                                      Callback<bool, std::string> onResponse) {
    co_await nextFrame();
    if (!WorldBossSeason::Of(*this).HasEntries()) co_return onResponse(false, "Text_WorldBoss_EnterFail");
    WorldBossSeason::Of(*this).Enter();
    onResponse(true, "");
}

Request<bool, Shared<OrderedMap<int64_t, int64_t>>> EmulatedArenaRequests::GetWorldBossScore(
    int boss_id, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) {
    co_await WaitForRandom();
    response(true, make<OrderedMap<int64_t, int64_t>>(WorldBossSeason::Of(*this).Missing()));
}

Request<bool> EmulatedArenaRequests::LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                    int boss_id, Callback<bool> response) {
    co_await nextFrame();
    WorldBossSeason::Of(*this).Leave(playData ? playData->WorldBossScore : 0);
    response(true);
}

// ---- Reward and rankings ----

Request<bool, int64_t, double, int64_t> EmulatedArenaRequests::GetWorldBossReward(
    int boss_id, Callback<bool, int64_t, double, int64_t> response) {
    co_await WaitForRandom();
    if (!WorldBossSeason::Of(*this).TakeReward()) co_return;
    const auto own = WorldBossSeason::Of(*this).OwnBefore();
    response(true, own->Rank, own->Rank_percent, own->currentScore);
}

Request<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> EmulatedArenaRequests::GetWorldBossRankList(
    int boss_id, std::string type, int page, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) {
    co_await WaitForRandom();
    WorldBossSeason& season = WorldBossSeason::Of(*this);
    auto own = season.Own();
    std::vector<Shared<WorldBossRankInfo>> rows;
    if (type == "WORLD_BOSS_PREV_RANK") {
        own = season.OwnBefore();
        rows = season.RankingBefore();
    } else if (type == "WORLD_BOSS_MY_FRIEND" || type == "WORLD_BOSS_MY_GUILD") {
        std::vector<Shared<FriendInformation>> players;
        if (type == "WORLD_BOSS_MY_FRIEND") {
            MakeFriends();
            for (auto& [id, player] : *friendInfos) players.push_back(player);
        } else if (userinfo->guildId != 0) {
            const auto guild = co_await this->guild().GetGuildInfo(userinfo->guildId);
            if (guild && guild->guild_members)
                players.assign(guild->guild_members->begin(), guild->guild_members->end());
        }
        if (!players.empty()) rows = season.RankingOf(players);
        own->Rank = 0;
        for (auto& row : rows)
            if (row->pzguid == userinfo->pzguid) own = make<WorldBossRankInfo>(*row);
    } else {
        rows = season.Ranking();
    }
    for (auto& row : rows)
        if (const auto guild = Guilds::Of(*this).With(row->pzguid)) {
            row->GuildName = guild->name;
            row->GuildEmblem = guild->emblem;
        }
    response(own, make<std::vector<Shared<WorldBossRankInfo>>>(rows));
}

Request<ListOf<Party>, ById<CharacterInformation>> EmulatedArenaRequests::GetWorldBossPartyInfo(
    int boss_id, int64_t target, bool bPrev, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    co_await WaitForRandom();
    if (target != userinfo->pzguid) {
        const auto& decks = WorldBossSeason::Of(*this).DecksOf(target);
        co_return onResponse(make<std::vector<Shared<Party>>>(decks.parties), decks.heroes);
    }
    auto own = make<std::vector<Shared<Party>>>();
    const auto* saved = partyInfo ? partyInfo->find(UtilFunctions::GetWorldBossPartyType(boss_id)) : nullptr;
    if (saved)
        for (auto& [number, party] : *saved) own->push_back(party);
    const bool hasFought = std::ranges::any_of(*own, [](auto& party) { return party && party->Count() > 0; });
    // An account can begin with a score, but without saved parties. Its strongest heroes are shown instead.
    if (!hasFought && charInfo && WorldBossSeason::Of(*this).Info()->MyScore > 0) {
        std::vector<int64_t> heroes;
        for (auto& hero : strongestHeroes(*charInfo, {.places = worldBossPlaces})) heroes.push_back(hero->id);
        *own = {make<Party>(0, heroes)};
    }
    onResponse(own, charInfo);
}

} // namespace game
