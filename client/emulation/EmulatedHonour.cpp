// The rankings of the arena and its hall of honour.
#include <algorithm>
#include <map>

#include "client/data/Arena.h"
#include "client/data/GameDataTable.h"
#include "client/emulation/ArenaLeague.h"
#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/requests/EmulatedArenaRequests.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

using Ranker = Shared<ArenaOpponentInformation>;
constexpr int leagueSize = 200, pageLength = 10;

static Ranker newRanker(int64_t pzguid, ARENA_TIER tier) { // shownRanker adds rank, name, level, guild and champion
    auto ranker = make<ArenaOpponentInformation>();
    ranker->pzguid = pzguid;
    ranker->score = ArenaLeague::DrawScore(tier);
    // Some players have lost points since their promotion to this tier.
    const auto limits = GameDataTable::Instance().GetArenaInfo(tier);
    if (limits && gameRandom().chance(0.3f)) ranker->score = gameRandom().range(limits->StayPoint, ranker->score + 1);
    ranker->tier = tier;
    return ranker;
}

static ARENA_TIER anyTier() { return static_cast<ARENA_TIER>(gameRandom().range(1, 7)); }

static ListOf<ArenaOpponentInformation> ranked(std::vector<Ranker> rankers) {
    std::ranges::stable_sort(rankers, std::greater(), &ArenaOpponentInformation::score);
    return make<std::vector<Ranker>>(std::move(rankers));
}

namespace {
struct ArenaRankings {
    ArenaRankings();
    Ranker Of(int64_t player, const ArenaLeague& league);
    template <class Player>
    std::vector<Ranker> Among(const std::vector<Shared<Player>>& players, const ArenaLeague& league);

    ListOf<ArenaOpponentInformation> all; // made-up players, the best one first
    std::map<int64_t, Ranker> acquaintances; // by account: players who are neither in `all` nor opponents
};
} // namespace

ArenaRankings::ArenaRankings() {
    std::vector<Ranker> rankers;
    for (int n = 0; n < arenaTiers * leagueSize; n++)
        rankers.push_back(newRanker(0, static_cast<ARENA_TIER>(n % arenaTiers + 1)));
    all = ranked(std::move(rankers));
    std::map<ARENA_TIER, int> places;
    for (auto& ranker : *all) ranker->pzguid = rankedPlayer(static_cast<int>(ranker->tier), places[ranker->tier]++);
}

// Returns another player's entry. If he is neither ranked nor an opponent, the first call draws his score.
Ranker ArenaRankings::Of(int64_t player, const ArenaLeague& league) {
    if (const auto leader = std::ranges::find(*all, player, &ArenaOpponentInformation::pzguid); leader != all->end())
        return *leader;
    if (const Ranker opponent = league.Met(player)) return opponent;
    Ranker& ranker = acquaintances[player];
    if (!ranker) ranker = newRanker(player, anyTier());
    return ranker;
}

template <class Player>
std::vector<Ranker> ArenaRankings::Among(const std::vector<Shared<Player>>& players, const ArenaLeague& league) {
    std::vector<Ranker> rankers;
    for (auto& one : players) rankers.push_back(Of(one->pzguid, league));
    return *ranked(std::move(rankers));
}

static std::vector<Ranker> rankersOf(const UserDataManagerStandalone& player, ARENA_TIER tier) {
    std::vector<Ranker> rankers;
    std::ranges::copy_if(*player.State<ArenaRankings>().all, std::back_inserter(rankers),
                         [&](auto& ranker) { return ranker->tier == tier; });
    return rankers;
}

// Sets the player's rank among all players and his rank within his tier.
void UserDataManagerStandalone::RankInArena(ArenaInfomation& standing) {
    const auto placeIn = [&](const std::vector<Ranker>& rankers, double& percent) {
        const auto ahead = std::ranges::count_if(rankers, [&](auto& ranker) { return ranker->score > standing.score; });
        percent = 100.0 * static_cast<double>(ahead + 1) / static_cast<double>(rankers.size() + 1);
        return ahead + 1;
    };
    standing.league_rank = placeIn(rankersOf(*this, standing.grade), standing.rank_pct);
    standing.rank = placeIn(*State<ArenaRankings>().all, standing.allrank_pct);
}

// Returns a copy of `ranker`, completed with his rank, name, level, guild and champion. `place` counts from 0.
static Ranker shownRanker(UserDataManagerStandalone& player, const ArenaOpponentInformation& ranker, size_t place) {
    auto shown = make<ArenaOpponentInformation>(ranker);
    shown->rank = static_cast<int>(place) + 1;
    player.Describe(*shown);
    return shown;
}

static Ranker ownRanker(const UserDataManagerStandalone& player, const ArenaInfomation& standing) {
    auto own = make<ArenaOpponentInformation>();
    own->pzguid = player.userinfo->pzguid;
    own->score = standing.score;
    own->tier = standing.grade;
    own->win = standing.win;
    own->lose = standing.lose;
    own->draw = standing.draw;
    return own;
}
static Ranker ownRanker(const UserDataManagerStandalone& player) {
    return ownRanker(player, *ArenaLeague::Of(player).Standing());
}

static auto placeOf(std::vector<Ranker>& rankers, const Ranker& own) {
    return std::ranges::find_if(rankers, [&](auto& ranker) { return ranker->score <= own->score; });
}

std::vector<Ranker> UserDataManagerStandalone::LeagueLeaders() {
    constexpr size_t leaders = 3;
    const Ranker own = ownRanker(*this);
    std::vector<Ranker> rankers = rankersOf(*this, own->tier);
    rankers.insert(placeOf(rankers, own), own);
    std::vector<Ranker> best;
    for (size_t place = 0; place < leaders; place++) best.push_back(shownRanker(*this, *rankers[place], place));
    return best;
}

Request<ListOf<ArenaOpponentInformation>> EmulatedArenaRequests::GetArenaUserRank(
    ARENA_RANK_TYPE listType, int page, Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await WaitForRandom();
    const Ranker own = ownRanker(*this);
    std::vector<Ranker> rankers;
    bool holdsPlayer = true;
    using enum ARENA_RANK_TYPE;
    if (listType == ARENA_RANK_MY_LEAGUE) rankers = rankersOf(*this, own->tier);
    else if (listType == ARENA_RANK_ALL) rankers = *State<ArenaRankings>().all;
    else if (listType == ARENA_RANK_MY_FRIEND) {
        MakeFriends();
        std::vector<Shared<FriendInformation>> friends;
        for (auto& [id, known] : *friendInfos) friends.push_back(known);
        rankers = State<ArenaRankings>().Among(friends, ArenaLeague::Of(*this));
    } else if (listType == ARENA_RANK_MY_GUILD) {
        const auto guild = userinfo->guildId != 0 ? co_await this->guild().GetGuildInfo(userinfo->guildId) : nullptr;
        holdsPlayer = guild != nullptr;
        if (guild && guild->guild_members) {
            auto members = *guild->guild_members;
            std::erase_if(members, [this](auto& member) { return member->pzguid == userinfo->pzguid; });
            rankers = State<ArenaRankings>().Among(members, ArenaLeague::Of(*this));
        }
    } else {
        const auto tier = static_cast<ARENA_TIER>(static_cast<int>(listType) - static_cast<int>(ARENA_RANK_LINEN) + 1);
        holdsPlayer = tier == own->tier;
        rankers = rankersOf(*this, tier);
    }
    auto ownPlace = placeOf(rankers, own);
    if (holdsPlayer) ownPlace = rankers.insert(ownPlace, own);

    auto shown = make<std::vector<Ranker>>();
    const auto show = [&](size_t place) { shown->push_back(shownRanker(*this, *rankers[place], place)); };
    const size_t begin = static_cast<size_t>(page) * pageLength, end = std::min(begin + pageLength, rankers.size());
    for (size_t place = begin; place < end; place++) show(place);
    // The first page ends with the player and his two neighbours, if they stand further down.
    const auto ownIndex = static_cast<size_t>(ownPlace - rankers.begin());
    if (page == 0 && holdsPlayer)
        for (size_t place = std::max<size_t>(end, ownIndex - std::min<size_t>(ownIndex, 1));
             place < std::min(rankers.size(), ownIndex + 2); place++)
            show(place);
    response(shown);
    co_await nextFrame();
}

// ---- The hall of honour ----

static void addParty(HallOfHonorInformation& entry, const Party& party, const ById<CharacterInformation>& heroes,
                     const OrderedMap<int64_t, Shared<NewItemInformation>>& items) {
    entry.partyLeader = party.leader;
    for (int slot = 0; int64_t* place : {&entry.party_slot0, &entry.party_slot1, &entry.party_slot2, &entry.party_slot3,
                                         &entry.party_slot4}) {
        *place = party.Get(slot++);
        const auto hero = heroes->valueOr(*place, nullptr);
        if (!hero) continue;
        entry.heroInfo.push_back(hero);
        for (const int64_t* worn : hero->itemSlots())
            if (auto item = items.valueOr(*worn, nullptr)) entry.itemInfo.push_back(item);
    }
}

// Returns the player who won the week before this Monday. Null: nobody did, which happens only before the league began.
static Ranker winnerBefore(const UserDataManagerStandalone& player, DateTime monday) {
    const ArenaLeague& league = ArenaLeague::Of(player);
    if (const auto own = league.VictoryBefore(monday)) return ownRanker(player, *own);
    const int week = UtilFunctions::WeekNumber(monday);
    Random luck(static_cast<uint64_t>(week));
    const bool isKnown = league.KnowsWeekBefore(monday);
    if (luck.unit() <= 0.3f && !isKnown) return nullptr;
    constexpr int titanium = static_cast<int>(ARENA_TIER::TITANIUM), champions = 8;
    auto winner = make<ArenaOpponentInformation>();
    winner->pzguid = rankedPlayer(titanium, week * 3 % champions);
    winner->score = luck.range(1250, 1400);
    winner->win = luck.range(0, 99);
    winner->draw = luck.range(0, 99);
    winner->lose = luck.range(0, 99);
    winner->tier = ARENA_TIER::TITANIUM; // only players of the best tier win a week
    if (isKnown) {
        const Ranker first = rankersOf(player, ARENA_TIER::TITANIUM).front();
        winner->pzguid = first->pzguid;
        winner->score = first->score;
    }
    return winner;
}

// Returns a page of past weeks, the latest first, and the number of pages. The winners are the same at each request.
Request<ListOf<HallOfHonorInformation>, int> EmulatedArenaRequests::GetHallOfHonor(
    HALL_OF_HONOR_MODE mode, int page, int limit, Callback<ListOf<HallOfHonorInformation>, int> response) {
    co_await WaitForRandom();
    if (!charInfo || charInfo->empty()) co_await heroes().GetCharacterInfo();
    const int places = 3 * limit - 1, pages = (places + limit - 1) / limit;
    const DateTime monday = UtilFunctions::WeekOf(Today());
    auto entries = make<std::vector<Shared<HallOfHonorInformation>>>();
    for (int place = limit * page; place < std::min(limit * (page + 1), places); place++) {
        auto entry = make<HallOfHonorInformation>();
        entry->date = monday.addDays(-7 * place); // the screen shows the week before `entry->date`
        if (const Ranker winner = winnerBefore(*this, entry->date)) {
            static_cast<ArenaOpponentInformation&>(*entry) = *winner;
            if (entry->pzguid == userinfo->pzguid)
                addParty(*entry, ArenaLeague::Of(*this).Defence(), charInfo, *newItemInfo);
            else addParty(*entry, *ArenaPartyOf(entry->pzguid), arenaOpponentHeroes, *arenaOpponentItems);
            Describe(*entry);
        }
        entries->push_back(entry);
    }
    response(entries, pages);
}

} // namespace game
