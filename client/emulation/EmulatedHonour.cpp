// The rankings of the arena and its hall of honour.
#include <algorithm>

#include "client/emulation/ArenaLeague.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

using Ranker = Shared<ArenaOpponentInformation>;
constexpr int leagueSize = 200, friendCount = 15, playerCount = 1000, pageLength = 10;

static Ranker newRanker(int64_t pzguid, std::string name, int level, ARENA_TIER tier) {
    auto ranker = make<ArenaOpponentInformation>();
    ranker->pzguid = pzguid;
    ranker->name = std::move(name);
    ranker->level = level;
    ranker->score = gameRandom().range(900, 100'000);
    ranker->tier = tier;
    return ranker;
}

static ARENA_TIER anyTier() { return static_cast<ARENA_TIER>(gameRandom().range(1, 7)); }

static ListOf<ArenaOpponentInformation> ranked(std::vector<Ranker> rankers) {
    std::ranges::stable_sort(rankers, std::greater(), &ArenaOpponentInformation::score);
    for (int rank = 1; auto& ranker : rankers) ranker->rank = rank++;
    return make<std::vector<Ranker>>(std::move(rankers));
}

void UserDataManagerStandalone::MakeArenaRankings() {
    constexpr int highestLevel = 50;
    auto make = [&](int count, std::optional<ARENA_TIER> tier) {
        std::vector<Ranker> rankers;
        for (int n = 1; n <= count; n++)
            rankers.push_back(newRanker(n, playerName(n), std::min(n, highestLevel), tier ? *tier : anyTier()));
        return ranked(std::move(rankers));
    };
    if (!arenaMyLeagueRankers) {
        arenaMyLeagueRankers = make(leagueSize, League().Standing()->grade);
        constexpr int opponents = 30; // the first players are met in fights, with fewer points
        for (auto& ranker : *arenaMyLeagueRankers) {
            ranker->pzguid = opponents + ranker->rank;
            ranker->name = playerName(ranker->pzguid);
        }
    }
    if (!arenaMyFriendRankers) {
        MakeFriends();
        std::vector<Ranker> rankers;
        for (auto& [pzguid, player] : *friendInfos)
            if (rankers.size() < friendCount)
                rankers.push_back(newRanker(pzguid, player->name, player->level, anyTier()));
        arenaMyFriendRankers = ranked(std::move(rankers));
    }
    if (!arenaAllRankers) arenaAllRankers = make(playerCount, std::nullopt);
}

Ranker UserDataManagerStandalone::ShownRanker(const ArenaOpponentInformation& ranker, size_t place) {
    auto shown = make<ArenaOpponentInformation>(ranker);
    shown->rank = static_cast<int>(place) + 1;
    const Party& party = *ArenaPartyOf(ranker.pzguid);
    shown->leader_vnum = arenaOpponentHeroes->at(party.Get(party.leader))->vnum;
    return shown;
}

Request<ListOf<ArenaOpponentInformation>> UserDataManagerStandalone::GetArenaUserRank(
    ARENA_RANK_TYPE listType, int page, Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await WaitForRandom();
    MakeArenaRankings();
    std::vector<Ranker> rankers;
    using enum ARENA_RANK_TYPE;
    if (listType == ARENA_RANK_MY_LEAGUE) rankers = *arenaMyLeagueRankers;
    else if (listType == ARENA_RANK_MY_FRIEND) rankers = *arenaMyFriendRankers;
    else if (listType == ARENA_RANK_ALL) rankers = *arenaAllRankers;
    else if (listType == ARENA_RANK_MY_GUILD) {
        const auto guild = userinfo->guildId != 0 ? co_await GetGuildInfo(userinfo->guildId, {}) : nullptr;
        if (guild && guild->guild_members)
            for (auto& ranker : *arenaMyFriendRankers)
                if (std::ranges::count(*guild->guild_members, ranker->pzguid,
                                       [](auto& member) { return member->pzguid; }))
                    rankers.push_back(ranker);
    } else {
        const int tier = static_cast<int>(listType) - static_cast<int>(ARENA_RANK_LINEN) + 1;
        std::ranges::copy_if(*arenaAllRankers, std::back_inserter(rankers),
                             [&](auto& ranker) { return static_cast<int>(ranker->tier) == tier; });
    }
    auto shown = make<std::vector<Ranker>>();
    for (size_t i = static_cast<size_t>(page) * pageLength; i < rankers.size() && shown->size() < pageLength; i++)
        shown->push_back(ShownRanker(*rankers[i], i));
    response(shown);
    co_await nextFrame();
}

// ---- The hall of honour ----

static void addParty(HallOfHonorInformation& entry, const Party& party, const ById<CharacterInformation>& heroes,
                     const OrderedMap<int64_t, Shared<NewItemInformation>>& items) {
    entry.partyLeader = party.leader;
    for (int slot = 0; int64_t * place : {&entry.party_slot0, &entry.party_slot1, &entry.party_slot2,
                                          &entry.party_slot3, &entry.party_slot4}) {
        *place = party.Get(slot++);
        const auto hero = heroes->valueOr(*place, nullptr);
        if (!hero) continue;
        entry.heroInfo.push_back(hero);
        for (const int64_t* worn : hero->itemSlots())
            if (auto item = items.valueOr(*worn, nullptr)) entry.itemInfo.push_back(item);
    }
    entry.leader_vnum = heroes->at(party.Get(party.leader))->vnum;
}

// One entry for each week; some weeks have no winner. The same page shows the same players each time.
Request<ListOf<HallOfHonorInformation>, int> UserDataManagerStandalone::GetHallOfHonor(
    HALL_OF_HONOR_MODE mode, int page, int limit, Callback<ListOf<HallOfHonorInformation>, int> response) {
    co_await WaitForRandom();
    if (!charInfo || charInfo->empty()) co_await GetCharacterInfo();
    const int places = 3 * limit - 1, pages = (places + limit - 1) / limit;
    const DateTime now = DateTime::localNow();
    Random luck(static_cast<uint64_t>(limit + page));
    auto entries = make<std::vector<Shared<HallOfHonorInformation>>>();
    for (int place = limit * page; place < std::min(limit * (page + 1), places); place++) {
        auto entry = make<HallOfHonorInformation>();
        entry->date = now.addDays(-7 * place);
        if (luck.unit() > 0.3f) {
            entry->pzguid = place + 1;
            entry->name = playerName(entry->pzguid);
            entry->score = luck.range(1000, 10'000);
            entry->win = luck.range(0, 99);
            entry->draw = luck.range(0, 99);
            entry->lose = luck.range(0, 99);
            joinGuild(*entry, luck);
            entry->tier = static_cast<ARENA_TIER>(luck.range(1, 7));
            entry->level = luck.range(1, 50);
            addParty(*entry, *ArenaPartyOf(entry->pzguid), arenaOpponentHeroes, *arenaOpponentItems);
        }
        entries->push_back(entry);
    }
    response(entries, pages);
}

} // namespace game
