#include "client/emulation/WorldBossSeason.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <tuple>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/model/PartyRules.h"
#include "client/model/PlayerSession.h"
#include "client/model/WorldBossPrize.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

constexpr int rivalCount = 99, entriesADay = Constants::WORLDBOSS_ENTER_MAXKEY;
constexpr int longSeason = 4; // days; made-up best scores of earlier seasons are based on a season of this length
constexpr double playerCount = 99'000;
// The daily scores of the first and the last rival, as multiples of what the player's heroes usually reach.
constexpr double bestShare = 3, lastShare = 1.2;

// Returns the damage that the player's best heroes deal in one entry if they fight by themselves. The formula is made
// from measured fights: weak heroes die early, so that their damage grows with the square of their strength; strong
// ones fight until the time is over.
static int64_t usualDamageOf(const UserDataManagerStandalone& player) {
    constexpr int heroes = worldBossPlaces * Constants::WORLDBOSS_MAXPARTY;
    double strength = 0;
    if (player.charInfo)
        for (auto& hero : strongestHeroes(*player.charInfo, {.places = heroes})) strength += strengthOf(*hero);
    return std::max<int64_t>(20'000, std::llround(std::min(0.0045 * strength * strength, 85 * strength)));
}

WorldBossSeason& WorldBossSeason::Of(const UserDataManagerStandalone& player) {
    WorldBossSeason& season = player.State<WorldBossSeason>();
    season.Follow();
    return season;
}

WorldBossSeason::WorldBossSeason(UserDataManagerStandalone& player) : player(player), today(UserDataManager::Today()) {
    state = {.boss_id = 1, .bReward = true};
    Begin();
    if (!player.beginning->HasPast()) return;
    // An account that begins as if it had been played for weeks has scores in the last season and in this one.
    state.MyScore = usualDamage * 5;
    PassDay();
    End();
    state.MyScore = usualDamage * 13 / 5;
}

// ---- Days and seasons ----

static bool areScoresCounted(const UserDataManager& player, DateTime day) {
    const auto& days = player.worldBossInspectionDay;
    return days && std::ranges::count(*days, static_cast<int>(day.weekday())) > 0;
}

void WorldBossSeason::Follow() {
    constexpr int maxDays = 14; // after a longer absence, only the last 14 days are simulated
    const DateTime now = UserDataManager::Today();
    if (UserDataManagerStandalone::WasSetBack(today)) {
        today = now;
        state.EnterCount = 0;
    }
    // A fight that goes on over midnight belongs to the day on which it began, so that day ends after the fight. A
    // fight of an earlier login was ended by the logout and is ignored.
    if (fight == PlayerSession::Number() && now <= today.addDays(1)) return;
    fight.reset();
    today = std::max(today, now.addDays(-maxDays));
    while (today < now) {
        today = today.addDays(1);
        state.EnterCount = 0;
        areScoresCounted(player, today) ? End() : PassDay();
    }
}

void WorldBossSeason::Begin() {
    usualDamage = usualDamageOf(player);
    days = 0;
    std::vector<int64_t> numbers(rivalCount);
    std::iota(numbers.begin(), numbers.end(), 2); // account 1 is the player
    gameRandom().shuffle(numbers);
    rivals.clear();
    for (int place = 1; place <= rivalCount; place++)
        rivals.push_back(MakeRival(numbers[static_cast<size_t>(place - 1)]));
    PassDay();
}

void WorldBossSeason::PassDay() {
    days++;
    for (int place = 0; auto& rival : rivals) {
        const double share = bestShare * std::pow(lastShare / bestShare, place++ / (rivalCount - 1.0));
        const double luck = gameRandom().range(97, 104) / 100.0;
        rival->currentScore += std::llround(static_cast<double>(entriesADay * usualDamage) * share * luck);
        rival->MaxScore = std::max(rival->MaxScore, rival->currentScore);
    }
    Rank(rivals);
}

void WorldBossSeason::End() {
    TakeReward(); // sends the reward of the season before, if the player has not collected it
    lastPlace = PlaceOf(state.MyScore);
    rankingBefore = Ranking();
    for (auto& row : rankingBefore) othersBest[row->pzguid] = row->MaxScore;
    ownBest = std::max(ownBest, state.MyScore);
    state.MyScore = 0;
    state.bReward = lastPlace.rank == 0; // true if there is no reward to collect
    Begin();
}

WorldBossSeason::Row WorldBossSeason::MakeRival(int64_t number) const {
    auto rival = make<WorldBossRankInfo>();
    rival->pzguid = number;
    const auto known = othersBest.find(number);
    rival->MaxScore = known != othersBest.end() ? known->second
                                                : longSeason * entriesADay * usualDamage *
                                                      Random(static_cast<uint64_t>(number)).range(120, 300) / 100;
    return rival;
}

// Returns the row of a player who is not among the rivals. His score is computed from his account and the day.
WorldBossSeason::Row WorldBossSeason::MakeFighter(int64_t number) const {
    Random luck(static_cast<uint64_t>(number));
    const int64_t aDay = entriesADay * usualDamage * luck.range(30, 140) / 100;
    auto fighter = make<WorldBossRankInfo>();
    fighter->pzguid = number;
    fighter->currentScore = days * aDay;
    fighter->MaxScore = std::max(days, longSeason) * aDay;
    return fighter;
}

// ---- The player ----

Shared<WorldBossInfo> WorldBossSeason::Info() const {
    auto info = make<WorldBossInfo>(state);
    info->MyRank = PlaceOf(state.MyScore).rank;
    return info;
}

static void describe(WorldBossRankInfo& row, UserDataManagerStandalone& player) {
    const auto profile = player.ProfileOf(row.pzguid);
    row.userName = profile->name;
    row.userLevel = profile->level;
    row.GuildName = profile->guildInfo ? profile->guildInfo->name : "";
    row.GuildEmblem = profile->guildInfo ? profile->guildInfo->emblem : 0;
    std::tie(row.leader_vnum, row.leader_cnum) = lookOf(profile->leaderInfo.get());
}

// Returns the rank that the player gets for this score. Below the 99 rivals, the rank is estimated as if 99,000 players
// took part: with half the score of the last rival, the player is in the middle.
WorldBossSeason::Place WorldBossSeason::PlaceOf(int64_t score) const {
    if (score == 0) return {};
    const auto ahead = std::ranges::count_if(rivals, [&](auto& rival) { return rival->currentScore > score; });
    int rank = static_cast<int>(ahead) + 1;
    if (rank > rivalCount) {
        const double missing = 1 - static_cast<double>(score) / static_cast<double>(rivals.back()->currentScore);
        rank += static_cast<int>(missing * (playerCount - rank));
    }
    return {rank, rank / playerCount * 100, score};
}

WorldBossSeason::Row WorldBossSeason::Own() const {
    auto own = make<WorldBossRankInfo>();
    own->pzguid = player.userinfo->pzguid;
    describe(*own, player);
    own->currentScore = state.MyScore;
    own->MaxScore = std::max(ownBest, state.MyScore);
    const Place place = PlaceOf(state.MyScore);
    own->Rank = place.rank;
    own->Rank_percent = place.percent;
    return own;
}

WorldBossSeason::Row WorldBossSeason::OwnBefore() const {
    auto own = Own();
    own->Rank = lastPlace.rank;
    own->Rank_percent = lastPlace.percent;
    own->currentScore = lastPlace.score;
    return own;
}

bool WorldBossSeason::HasEntries() const { return state.EnterCount < entriesADay; }

void WorldBossSeason::Enter() {
    state.EnterCount++;
    fight = PlayerSession::Number();
}

void WorldBossSeason::Leave(int64_t score) {
    if (std::exchange(fight, std::nullopt)) state.MyScore += std::max<int64_t>(0, score);
}

OrderedMap<int64_t, int64_t> WorldBossSeason::Missing() const {
    OrderedMap<int64_t, int64_t> missing;
    const int own = PlaceOf(state.MyScore).rank;
    for (int rank = 1; rank <= (own == 0 ? 10 : std::min(10, own - 1)); rank++)
        missing.set(rank, rivals[static_cast<size_t>(rank - 1)]->currentScore - state.MyScore);
    return missing;
}

bool WorldBossSeason::TakeReward() {
    if (std::exchange(state.bReward, true)) return false;
    std::vector<Shared<RewardInfo>> gifts;
    for (auto& reward : worldBossPrize(lastPlace.rank, lastPlace.percent)) gifts.push_back(make<RewardInfo>(reward));
    const auto mail = UserDataManagerStandalone::CreateMail("Text_WorldBoss_RewardMail", "", gifts);
    mail->sender_nickname = "Text_StageName_WorldBoss_1";
    player.Receive(mail);
    return true;
}

// ---- Rankings ----

void WorldBossSeason::Rank(std::vector<Row>& rows) const {
    std::ranges::stable_sort(rows, std::greater(), &WorldBossRankInfo::currentScore);
    for (int rank = 1; auto& row : rows) {
        row->Rank = rank++;
        row->Rank_percent = row->Rank / playerCount * 100;
    }
}

std::vector<WorldBossSeason::Row> WorldBossSeason::Shown(const std::vector<Row>& rows) const {
    std::vector<Row> copies;
    for (auto& row : rows) describe(*copies.emplace_back(make<WorldBossRankInfo>(*row)), player);
    return copies;
}

std::vector<WorldBossSeason::Row> WorldBossSeason::Ranking() const {
    auto rows = Shown(rivals);
    if (const auto own = Own(); own->Rank > 0 && own->Rank <= rivalCount + 1) rows.push_back(own);
    Rank(rows);
    return rows;
}
std::vector<WorldBossSeason::Row> WorldBossSeason::RankingBefore() const { return Shown(rankingBefore); }

std::vector<WorldBossSeason::Row> WorldBossSeason::RankingOf(
    const std::vector<Shared<FriendInformation>>& players) const {
    std::vector<Row> rows;
    if (state.MyScore > 0) rows.push_back(Own());
    for (auto& other : players) {
        if (!other || other->pzguid == player.userinfo->pzguid) continue;
        const auto rival = std::ranges::find(rivals, other->pzguid, &WorldBossRankInfo::pzguid);
        auto row = rival == rivals.end() ? MakeFighter(other->pzguid) : make<WorldBossRankInfo>(**rival);
        describe(*row, player);
        rows.push_back(row);
    }
    Rank(rows);
    // Here the percentage is the position among the listed players, not among all.
    for (auto& row : rows) row->Rank_percent = 100.0 * row->Rank / static_cast<double>(rows.size());
    return rows;
}

// ---- Parties ----

const WorldBossSeason::Decks& WorldBossSeason::DecksOf(int64_t account) {
    if (const auto known = decks.find(account); known != decks.end()) return known->second;
    const int first = player.ProfileOf(account)->leaderInfo->vnum; // leads the first party
    std::vector<int> kinds;
    for (int kind : fighters())
        if (characterOf(kind) != characterOf(first)) kinds.push_back(kind);
    gameRandom().shuffle(kinds);
    if (first != 0) kinds.insert(kinds.begin(), first);

    Decks made{.heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>()};
    const auto items = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    for (size_t next = 0; made.parties.size() < Constants::WORLDBOSS_MAXPARTY;) {
        auto party = make<Party>();
        party->leader = 0;
        for (int slot = 0; slot < worldBossPlaces && next < kinds.size(); slot++) {
            const auto hero = player.CreateCharacter(kinds[next++], 6, 40);
            int type = static_cast<int>(ITEM_TYPE::SWORD);
            for (int64_t* place : hero->itemSlots()) {
                const auto item =
                    UserDataManagerStandalone::CreateItemNew(ITEM_SET::SetATK, static_cast<ITEM_TYPE>(type++),
                                                             ITEM_GRADE::HEROIC, 4, 10);
                item->equip_char_id = hero->id;
                *place = item->id;
                items->set(item->id, item);
            }
            hero->ITEMS = items;
            made.heroes->set(hero->id, hero);
            party->Set(slot, hero->id);
        }
        made.parties.push_back(party);
    }
    return decks[account] = made;
}

} // namespace game
