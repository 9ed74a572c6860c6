#include "client/emulation/GuildWars.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Heroes.h"
#include "client/emulation/ArenaLeague.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/Translation.h"
#include "client/model/PlayerSession.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

// ---- The war of the day ----

// Whether this war is still going on: until midnight, or a day longer if the player has begun a fight in it before
// midnight.
static bool goesOn(const GuildWarLife& war) {
    const DateTime now = UserDataManager::Today();
    const bool isFought = war.fight.target != 0 && war.fight.session == PlayerSession::Number();
    return war.today.date >= now || (isFought && war.today.date.addDays(1) == now);
}

Shared<GuildWarLife> GuildWars::Present() {
    if (!Guilds::Of(player).Present()) return nullptr;
    Follow();
    return war;
}

void GuildWars::Follow() {
    constexpr int maxDays = 31; // after a longer absence, only the last 31 days are simulated
    if (!war || war->guild != Guilds::Of(player).own->id || UserDataManagerStandalone::WasSetBack(war->today.date))
        Begin();
    war->today.date = std::max(war->today.date, UserDataManager::Today().addDays(-maxDays));
    while (!goesOn(*war)) {
        const DateTime next = war->today.date.addDays(1);
        EndDay();
        BeginDay(next);
    }
    war->Continue(UserDataManager::Now());
}

// ---- Opponents ----

// Returns a guild that passes `fits` and has about as many members as the player's guild; null: none passes. Guilds
// with the same emblem are avoided, since players could not tell the two apart.
template <class F>
static Shared<GuildInfo> opponentOf(const GuildInfo& own, std::vector<Shared<GuildInfo>> others, F fits) {
    constexpr size_t choice = 3;
    std::erase_if(others, [&](auto& guild) { return guild->id == own.id || !fits(*guild); });
    std::ranges::stable_sort(others, {}, [&](auto& guild) {
        return std::pair(guild->emblem == own.emblem, std::abs(guild->members - own.members));
    });
    others.resize(std::min(others.size(), choice));
    return others.empty() ? nullptr : *gameRandom().pick(others);
}

// Begins the wars of the guild that the player has joined, and makes up the wars of the last days. Each past war is
// simulated again and again until its result agrees with the season's ranking.
void GuildWars::Begin() {
    constexpr int tries = 100;
    Guilds& guilds = Guilds::Of(player);
    const GuildWarSeason& season = player.State<GuildWarSeason>();
    war = make<GuildWarLife>();
    war->self = player.userinfo->pzguid;
    war->founded = guilds.life->founded;
    war->joined = std::min(guilds.life->joined, UserDataManager::Now()); // the clock may have been set back
    for (int ago = Constants::GUILDWAR_RECORD_DAYS; ago > 0; ago--) {
        const DateTime day = UserDataManager::Today().addDays(-ago);
        const auto result = season.Of(guilds.own->id, day);
        if (!result) continue;
        const auto opponent = opponentOf(*guilds.own, *guilds.All(), [&](const GuildInfo& other) {
            return season.Of(other.id, day) == resultForOpponent(*result);
        });
        const GuildWarLife before = *war;
        for (int i = 0; i < tries; i++) {
            *war = before;
            war->Begin(day, *guilds.own, opponent);
            if (war->End() == result) break;
        }
    }
    war->holds = [this](int64_t attacker, int deck) {
        const auto* saved = player.partyInfo ? player.partyInfo->find(PARTY_TYPE::GUILD_ARENA_DEFENCE) : nullptr;
        const auto* party = saved ? saved->find(deck) : nullptr;
        return party && *party && gameRandom().chance(chanceToHold(player, **party, *DeckOf(attacker, 0)));
    };
    guildWarJoinInForTest = true;
    BeginDay(UserDataManager::Today());
}

// ---- Days ----

void GuildWars::BeginDay(DateTime date) {
    if (std::exchange(day, date) != date) {
        attacks = 0;
        guildWarBattleUsedCharVnums.clear();
    }
    Guilds& guilds = Guilds::Of(player);
    war->Begin(date, *guilds.own,
               guildWarJoinInForTest ? opponentOf(*guilds.own, *guilds.All(), [](auto&) { return true; }) : nullptr);
    if (!guildWarJoinInForTest) war->today.own.opponent_guild_id = 0; // 0: the guild takes no part
    if (const auto own = war->Member(player.userinfo->pzguid)) own->attack_cnt_today = attacks;
}

void GuildWars::EndDay() {
    using enum GuildWarRewardType;
    const DateTime day = war->today.date, next = day.addDays(1);
    const auto result = war->End();
    GuildWarSeason& season = player.State<GuildWarSeason>();
    season.Note(war->guild, day, result);
    if (result) season.Note(war->today.opponent->id, day, resultForOpponent(*result));
    DateTime& lastWar = war->lastServed;
    if (result && war->HasServed()) {
        lastWar = day;
        PayFor(DAILY, day);
    }
    if (next == UtilFunctions::WeekOf(next) && lastWar >= UtilFunctions::WeekOf(day)) PayFor(WEEKLY, day);
    if (next == GuildWarSeason::BeginOf(next) && lastWar >= GuildWarSeason::BeginOf(day)) PayFor(SEASON, day);
}

// Sends the player the reward for a day, a week or a season. It depends on the guild's rank in the season on the
// evening of `day`.
void GuildWars::PayFor(GuildWarRewardType period, DateTime day) {
    const auto places =
        player.State<GuildWarSeason>().Ranking(*Guilds::Of(player).All(), GuildWarSeason::BeginOf(day), day.addDays(1));
    const auto own = std::ranges::find(places, war->guild, [](auto& place) { return place->id; });
    if (own == places.end()) return;
    const int others = std::max(1, static_cast<int>(places.size()) - 1);
    const auto prize =
        GameDataTable::Instance().GetCurrentWarRankReward(period, (*own)->rank, 100 * ((*own)->rank - 1) / others);
    if (prize) player.SendMail("Text_Mail_GuildWar_" + enumText(period), prize->REWARD_INFOS());
}

std::vector<Shared<GuildSeasonRankingInfo>> GuildWars::SeasonPlaces() {
    const DateTime today = war->today.date;
    return player.State<GuildWarSeason>().Ranking(*Guilds::Of(player).All(), GuildWarSeason::BeginOf(today), today);
}

Shared<GuildWarInfo> GuildWars::StandingOf(const GuildWarInfo& day) {
    auto standing = make<GuildWarInfo>(day);
    for (auto& place : SeasonPlaces()) {
        if (place->id != day.guild_id) continue;
        standing->rank = place->rank;
        standing->score = place->score;
        standing->win = place->win;
        standing->draw = place->draw;
        standing->lose = place->lose;
        standing->victories = place->victories;
    }
    return standing;
}

const std::vector<int>& GuildWars::BannedHeroes() {
    if (!bannedHeroes.empty()) return bannedHeroes;
    constexpr size_t count = 3;
    Rows<CHeroData> kinds = GameDataTable::Instance().GetHeroInfos();
    std::erase_if(kinds, [](auto& kind) { return !kind->Appearance; });
    gameRandom().shuffle(kinds);
    for (auto& kind : kinds)
        if (bannedHeroes.size() < count) bannedHeroes.push_back(kind->vnum);
    return bannedHeroes;
}

Shared<Party> GuildWars::DeckOf(int64_t member, int deck) {
    auto& party = war->decks[{member, deck}];
    if (!party) party = player.MakeArenaOpponentParty(deck == 0 ? player.ProfileOf(member)->leaderInfo.get() : nullptr);
    return party;
}

static const Translated warriors([](UserDataManagerStandalone& player, const Translation& translate) {
    const auto& war = GuildWars::Of(player).war;
    if (!war) return;
    for (auto& one : war->players) translate(one->name);
    std::vector days{&war->today};
    for (auto& day : war->past) days.push_back(&day);
    for (auto* day : days)
        for (auto* fights : {&day->attacks, &day->defences})
            for (auto& fight : *fights)
                for (auto* name : {&fight->name, &fight->opponent_name}) translate(*name);
});

} // namespace game
