#include "client/emulation/ArenaLeague.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/data/Arena.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/model/PartyRules.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Random.h"
#include "engine/store/Json.h"

namespace game {

using Opponent = ArenaLeague::Opponent;
using enum ARENA_BATTLE_STATUS;

static constexpr int opponentCount = 10, renewalHours = 2, longestLog = 30;
static constexpr int firstScore = 1025;

ArenaLeague& ArenaLeague::Of(const UserDataManagerStandalone& player) {
    auto& league = player.State<ArenaLeague>();
    league.EndWeeks();
    return league;
}

static DateTime thisWeek() { return UtilFunctions::WeekOf(UserDataManager::Today()); }

ArenaLeague::ArenaLeague(UserDataManagerStandalone& player)
    : player(player), firstWeek(thisWeek()), unpaidWeek(firstWeek) {
    const bool hasPast = player.beginning->HasPast();
    standing.score = firstScore;
    standing.grade = ARENA_TIER::LINEN;
    standing.prev_grade = ARENA_TIER::UNRANK;
    if (hasPast) {
        standing.grade = static_cast<ARENA_TIER>(gameRandom().range(1, 7));
        standing.score = DrawScore(standing.grade);
        standing.win = 30;
        standing.lose = 5;
        standing.draw = 2;
        standing.victories = 10;
    }
    RenewOpponents();
    if (hasPast) RememberLastSeason();
}

static std::vector<RewardInfo> payFor(const ArenaInfomation& finished) {
    const auto row = GameDataTable::Instance().GetCurrentArenaReward(finished.grade, finished.rank,
                                                                     static_cast<float>(finished.rank_pct / 100));
    return row ? row->AllRewards() : std::vector<RewardInfo>();
}

// Makes up a past for an account that begins as if it had been played for weeks: a reward for last week, and ten
// attacks on the player.
void ArenaLeague::RememberLastSeason() {
    auto last = make<ArenaInfomation>();
    const int present = static_cast<int>(standing.grade);
    last->grade = standing.prev_grade = static_cast<ARENA_TIER>(std::max(1, present - gameRandom().range(0, 2)));
    last->rank = standing.prev_rank = 5;
    last->score = DrawScore(standing.grade);
    rewards.push_back({last, payFor(*last)});

    for (int hours = opponentCount; hours > 0; hours--)
        BeAttacked(UserDataManager::Now().addHours(-hours), hours % 3 != 1);
}

// ---- Standing ----

// Draws the score of a made-up player of this tier, between the limits at which players enter and leave it.
int ArenaLeague::DrawScore(ARENA_TIER tier) {
    constexpr int best = 1400;
    const auto limit = [](int tier) {
        const auto row = GameDataTable::Instance().GetArenaInfo(static_cast<ARENA_TIER>(tier));
        return row ? row->UpPoint : 0;
    };
    const auto own = GameDataTable::Instance().GetArenaInfo(tier);
    const int least = tier > ARENA_TIER::LINEN ? limit(static_cast<int>(tier) - 1) : own ? own->StayPoint : 0;
    const int most = tier < ARENA_TIER::TITANIUM ? limit(static_cast<int>(tier)) : best;
    return gameRandom().range(least, std::max(least + 1, most));
}

Shared<Opponent> ArenaLeague::Shown(const Opponent& opponent) const {
    auto card = make<Opponent>(opponent);
    player.Describe(*card);
    return card;
}

Shared<ArenaInfomation> ArenaLeague::Standing() const {
    auto shown = make<ArenaInfomation>(standing);
    player.RankInArena(*shown);
    shown->bHasReward = HasReward();
    for (auto& opponent : opponents) shown->opponents.push_back(Shown(*opponent));
    shown->SortOpponents();
    return shown;
}

// Returns the present standing with the reward that its tier pays.
ArenaLeague::Season ArenaLeague::Finished() const {
    const auto finished = make<ArenaInfomation>(standing);
    player.RankInArena(*finished);
    finished->rank = finished->league_rank; // the reward table uses the rank within the tier
    return {finished, payFor(*finished)};
}

void ArenaLeague::EndWeeks() {
    const DateTime now = thisWeek();
    // If the device's clock was set back, this week counts as paid already. Payments go on with the next week.
    unpaidWeek = std::min(unpaidWeek, now.addDays(7));
    if (unpaidWeek >= now) return;
    const DateTime first = std::exchange(unpaidWeek, now);
    if (standing.win + standing.lose + standing.draw == 0) return; // the player has not fought yet
    const Season season = Finished();
    const bool isBest = standing.grade == ARENA_TIER::TITANIUM && season.standing->league_rank == 1;
    for (DateTime next = first.addDays(7); next <= now; next = next.addDays(7)) {
        rewards.push_back(season);
        if (isBest) victories[next] = season.standing;
    }
    standing.prev_grade = standing.grade;
    standing.prev_rank = season.standing->league_rank;
}

Shared<ArenaInfomation> ArenaLeague::VictoryBefore(DateTime monday) const {
    const auto victory = victories.find(monday);
    return victory == victories.end() ? nullptr : victory->second;
}

// Promotes or demotes the player when his score reaches a limit. His first promotion from a tier brings its reward.
void ArenaLeague::MoveBetweenTiers() {
    const auto& tables = GameDataTable::Instance();
    const auto tier = tables.GetArenaInfo(standing.grade);
    if (!tier) return;
    const bool rises = standing.grade < ARENA_TIER::TITANIUM && standing.score >= tier->UpPoint;
    const bool falls = standing.grade > ARENA_TIER::LINEN && standing.score < tier->StayPoint;
    if (!rises && !falls) return;
    if (rises && paidTiers.insert(standing.grade).second) rewards.push_back(Finished());
    standing.grade = static_cast<ARENA_TIER>(static_cast<int>(standing.grade) + (rises ? 1 : -1));
}

std::optional<ArenaLeague::Season> ArenaLeague::TakeReward() {
    if (rewards.empty()) return {};
    const Season season = rewards.front();
    rewards.pop_front();
    return season;
}

// ---- Strength ----

static double strengthIn(const Party& party, const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes) {
    PartyHeroes members;
    for (int64_t id : party.GetPartySlotArr()) members.push_back(heroes.valueOr(id, nullptr));
    return strengthOf(members, {});
}

float chanceToHold(const UserDataManagerStandalone& player, const Party& defenders, const Party& attackers) {
    const double own = std::pow(strengthIn(defenders, *player.charInfo), 2);
    const double theirs = std::pow(strengthIn(attackers, *player.arenaOpponentHeroes), 2);
    return static_cast<float>(own / std::max(1.0, own + theirs));
}

// ---- Opponents ----

// Returns how strong an opponent's party is, compared with the player's best party. At 1, both win equally often.
static double strengthShareOf(int place) {
    constexpr double shares[opponentCount] = {0.7, 0.78, 0.84, 0.88, 0.91, 0.94, 0.97, 1, 1.04, 1.1};
    return shares[place];
}

// `level` does not start again at 1 in each star rank: 16 is level 1 with two stars. If `level` is too low for `stars`,
// the hero gets fewer stars.
static void setRealLevel(CharacterInformation& hero, int stars, int level) {
    const auto& tables = GameDataTable::Instance();
    level = std::max(1, level);
    hero.star_rate = stars;
    while (hero.star_rate > 1 && tables.GetMinLevel(hero.star_rate) > level) hero.star_rate--;
    hero.level = std::clamp(level - tables.GetMinLevel(hero.star_rate) + 1, 1, hero.MAX_LEVEL());
}

// Raises or lowers the levels of all heroes in the party until its strength is about `strength`.
void ArenaLeague::FitLevels(const Party& party, double strength) {
    struct Member {
        Shared<CharacterInformation> hero;
        int stars, level;
    };
    std::vector<Member> members;
    for (int64_t id : party.GetPartySlotArr())
        if (const auto hero = player.arenaOpponentHeroes->valueOr(id, nullptr))
            members.push_back({hero, hero->star_rate, hero->REAL_LEVEL()});
    const auto shift = [&](int levels) {
        for (auto& [hero, stars, level] : members)
            setRealLevel(*hero, levels > 0 ? Constants::MAX_STARS : stars, level + levels);
    };
    int weak = -200, strong = 200;
    while (strong - weak > 1) {
        const int middle = (weak + strong) / 2;
        shift(middle);
        (strengthIn(party, *player.arenaOpponentHeroes) > strength ? strong : weak) = middle;
    }
    shift(weak);
}

Shared<Opponent> ArenaLeague::MakeOpponent(int score, int place) {
    auto opponent = make<Opponent>();
    lastOpponent = lastOpponent + 1 < firstRanked ? lastOpponent + 1 : 2;
    player.arenaOpponentParty.remove(lastOpponent); // an earlier opponent may have had this account number
    opponent->pzguid = lastOpponent;
    opponent->score = score;
    opponent->win = gameRandom().range(0, 99);
    opponent->draw = gameRandom().range(0, 99);
    opponent->lose = gameRandom().range(0, 99);
    opponent->tier = standing.grade;
    const Party& party = *player.ArenaPartyOf(opponent->pzguid);
    const double own = strengthOf(player.StrongestHeroes(), {});
    if (own > 0) FitLevels(party, own * strengthShareOf(place));
    known[opponent->pzguid] = opponent;
    return opponent;
}

void ArenaLeague::RenewOpponents() {
    player.MeasureStrangers();
    opponents.clear();
    for (int i = 0; i < opponentCount; i++) opponents.push_back(MakeOpponent(standing.score - 24 + i, i));
    standing.nextRefreshTime = UserDataManager::Now().addHours(renewalHours);
}

bool ArenaLeague::RenewWhenDue() {
    const bool areAllBeaten = std::ranges::all_of(opponents, [](auto& opponent) { return opponent->status == WIN; });
    if (areAllBeaten || UserDataManagerStandalone::IsDue(standing.nextRefreshTime, renewalHours)) RenewOpponents();
    return areAllBeaten;
}

// ---- Fights ----

void ArenaLeague::Enter(int64_t opponent, bool isRevenge, int64_t battle) {
    fight = Fight{opponent, isRevenge ? battle : 0};
}

Shared<ArenaResultInfomation> ArenaLeague::Leave(int outcome, const std::string& statistics) {
    if (!fight || !known.contains(fight->opponent)) return nullptr;
    const Fight ended = *std::exchange(fight, {});
    Opponent& opponent = *known.at(ended.opponent);
    const DateTime now = UserDataManager::Now();
    auto result = make<ArenaResultInfomation>();
    result->my_score_prev = standing.score;
    result->opponent_score_prev = opponent.score;
    const int lead = (opponent.score - standing.score) / 10; // a victory over a higher score brings more points
    int change = 0;
    if (outcome == Won) {
        change = std::clamp(12 + lead, 5, 20);
        standing.win++;
        standing.victories++;
        opponent.lose++;
        const auto bonus = GameDataTable::Instance().GetArenaVictoryReward(standing.grade, standing.victories);
        if (bonus && now < standing.last_victory_date.addMinutes(Constants::ARENA_BUFF_EXPIRATION_M)) {
            result->bonus_score = bonus->score;
            result->bonus_honor = bonus->honor;
        }
        standing.last_victory_date = now;
    } else {
        if (outcome == Lost) change = -std::clamp(8 - lead, 4, 15);
        (outcome == Lost ? standing.lose : standing.draw)++;
        (outcome == Lost ? opponent.win : opponent.draw)++;
        standing.victories = 0;
    }
    standing.score += change + result->bonus_score;
    opponent.score -= change;
    result->my_score_next = standing.score;
    result->opponent_score_next = opponent.score;

    if (ended.revengeFor == 0) {
        opponent.battle_id = ++lastBattle;
        opponent.battleTime = now;
        replays[opponent.battle_id] = statistics;
        opponent.status = outcome == Won ? WIN : outcome == Lost ? LOSE : DRAW;
    } else {
        for (auto& attack : attacks)
            if (attack->battle_id == ended.revengeFor) attack->status = REVENGE_FINISH;
    }
    result->opponent_info = Shown(opponent);
    MoveBetweenTiers();
    BeAttacked(now); // each fight of the player is followed by an attack on him
    return result;
}

// ---- Attacks on the player ----

Party ArenaLeague::Defence() const {
    const auto* saved = player.partyInfo ? player.partyInfo->find(PARTY_TYPE::ARENA_DEFENCE) : nullptr;
    const auto* party = saved ? saved->find(0) : nullptr;
    if (party && (*party)->Count() > 0) return **party;
    Party alone;
    if (!player.charInfo->empty()) alone.Set(0, player.charInfo->begin()->first);
    return alone;
}

void ArenaLeague::BeAttacked(DateTime time, std::optional<bool> holds) {
    if (!player.charInfo) return;
    const Shared<Opponent>& visitor = *gameRandom().pick(opponents);
    const Party& attackers = *player.ArenaPartyOf(visitor->pzguid);
    const Party defenders = Defence();
    if (!holds) {
        holds = gameRandom().chance(chanceToHold(player, defenders, attackers));
    }
    auto attack = make<Opponent>(*visitor);
    attack->battle_id = ++lastBattle;
    attack->battleTime = time;
    attack->status = *holds ? WIN : LOSE;
    replays[attack->battle_id] = Report(attackers, defenders, *holds);
    attacks.push_front(attack);
    if (attacks.size() > longestLog) {
        replays.erase(attacks.back()->battle_id);
        attacks.pop_back();
    }
}

std::vector<Shared<Opponent>> ArenaLeague::DefenceLog() const {
    std::vector<Shared<Opponent>> log;
    for (auto& attack : attacks) log.push_back(Shown(*attack));
    return log;
}

std::string ArenaLeague::Replay(int64_t battle) const {
    const auto replay = replays.find(battle);
    return replay == replays.end() ? "" : replay->second;
}

// ---- The statistics of an attack, as the attacker's game would have written them ----

struct ReplayRow {
    int64_t id = 0;
    bool bPlayer = false; // whether the hero fights for the attacker
    int Vnum = 0, Cnum = 0, Level = 0, Transce = 0, Star = 0;
    int Damage = 0, RecDamage = 0;
};
struct ReplayText {
    double playTime = 0;
    std::vector<Shared<ReplayRow>> reportDataTable;
};

std::string ArenaLeague::Report(const Party& attackers, const Party& defenders, bool holds) const {
    ReplayText report{static_cast<double>(gameRandom().range(40, 170))};
    auto add = [&](const Party& party, const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, bool attacks) {
        for (int64_t id : party.GetPartySlotArr()) {
            const auto hero = heroes.valueOr(id, nullptr);
            if (!hero) continue;
            auto row = make<ReplayRow>();
            row->id = id;
            row->bPlayer = attacks;
            row->Vnum = hero->vnum;
            row->Cnum = hero->cnum;
            row->Level = hero->LEVEL();
            row->Transce = hero->trans_level;
            row->Star = hero->star_rate;
            row->RecDamage = hero->STAT()->HPMaximum;
            report.reportDataTable.push_back(row);
        }
    };
    add(attackers, *player.arenaOpponentHeroes, true);
    add(defenders, *player.charInfo, false);
    // The losers have lost all their health, the winners a part of it. What one side has lost, the other has dealt.
    int64_t lost[2] = {0, 0};
    double strength[2] = {0, 0};
    for (auto& row : report.reportDataTable) {
        if (row->bPlayer != holds) row->RecDamage = row->RecDamage / 100 * gameRandom().range(10, 95);
        lost[row->bPlayer] += row->RecDamage;
        row->Damage = gameRandom().range(50, 151);
        strength[row->bPlayer] += row->Damage;
    }
    for (auto& row : report.reportDataTable)
        row->Damage = static_cast<int>(static_cast<double>(lost[!row->bPlayer]) * row->Damage / strength[row->bPlayer]);
    return toJson(report);
}

RECORD(ReplayRow) { FIELDS(id, bPlayer, Vnum, Cnum, Level, Transce, Star, Damage, RecDamage); }
RECORD(ReplayText) { FIELDS(playTime, reportDataTable); }

} // namespace game
