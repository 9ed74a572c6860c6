// The guild war of an account without a server: taking part, defending and attacking.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/emulation/ArenaLeague.h"
#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWarLife.h"
#include "client/emulation/Translation.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/BattleKind.h"
#include "client/model/PlayerSession.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Random.h"

namespace game {

namespace {
struct WarChoices {
    bool guildWarJoinInForTest = true; // the guild takes part in the next war
    // What the player has done on this day, also for a guild that he has left.
    DateTime day;
    int attacks = 0;
    std::vector<int> guildWarBattleUsedCharVnums; // heroes that have attacked
    std::vector<int> guildWarBannedHeroes;
};
} // namespace

// ---- The war of the day ----

// A fight over midnight belongs to the war in which it began.
static bool goesOn(const GuildWarLife& war) {
    const DateTime now = UserDataManager::Today();
    const bool isFought = war.fight.target != 0 && war.fight.session == PlayerSession::Number();
    return war.today.date >= now || (isFought && war.today.date.addDays(1) == now);
}

Shared<GuildWarLife> UserDataManagerStandalone::War() {
    if (!OwnGuild()) return nullptr;
    FollowWar();
    return guildWar;
}

void UserDataManagerStandalone::FollowWar() {
    constexpr int longest = 31; // days that are made up for after an absence
    if (!guildWar || guildWar->guild != myGuildInfo->id || WasSetBack(guildWar->today.date)) BeginWars();
    guildWar->today.date = std::max(guildWar->today.date, Today().addDays(-longest));
    while (!goesOn(*guildWar)) {
        const DateTime next = guildWar->today.date.addDays(1);
        EndWarDay();
        BeginWarDay(next);
    }
    guildWar->Continue(Now());
}

// ---- Opponents ----

// One of those that are about as large, if any fits.
template <class F>
static Shared<GuildInfo> opponentOf(const GuildInfo& own, std::vector<Shared<GuildInfo>> others, F fits) {
    constexpr size_t choice = 3;
    std::erase_if(others, [&](auto& guild) { return guild->id == own.id || !fits(*guild); });
    std::ranges::stable_sort(others, {}, [&](auto& guild) { return std::abs(guild->members - own.members); });
    others.resize(std::min(others.size(), choice));
    return others.empty() ? nullptr : *gameRandom().pick(others);
}

// The guild has fought before the player came. The records agree with the rankings, which know the results already.
void UserDataManagerStandalone::BeginWars() {
    constexpr int tries = 100;
    const GuildWarSeason& season = State<GuildWarSeason>();
    guildWar = make<GuildWarLife>();
    guildWar->self = userinfo->pzguid;
    guildWar->founded = guildLife->founded;
    guildWar->joined = std::min(guildLife->joined, Now()); // the clock may have been set back
    for (int ago = Constants::GUILDWAR_RECORD_DAYS; ago > 0; ago--) {
        const DateTime day = Today().addDays(-ago);
        const auto result = season.Of(myGuildInfo->id, day);
        if (!result) continue;
        const auto opponent = opponentOf(*myGuildInfo, *guildList, [&](const GuildInfo& other) {
            return season.Of(other.id, day) == forTheOther(*result);
        });
        const GuildWarLife before = *guildWar;
        for (int i = 0; i < tries; i++) {
            *guildWar = before;
            guildWar->Begin(day, *myGuildInfo, opponent);
            if (guildWar->End() == result) break;
        }
    }
    guildWar->holds = [this](int64_t attacker, int deck) {
        const auto* saved = partyInfo ? partyInfo->find(PARTY_TYPE::GUILD_ARENA_DEFENCE) : nullptr;
        const auto* party = saved ? saved->find(deck) : nullptr;
        return party && *party && gameRandom().chance(chanceToHold(*this, **party, *GuildWarDeckOf(attacker, 0)));
    };
    State<WarChoices>().guildWarJoinInForTest = true;
    BeginWarDay(Today());
}

// ---- Days ----

void UserDataManagerStandalone::BeginWarDay(DateTime day) {
    WarChoices& choices = State<WarChoices>();
    if (std::exchange(choices.day, day) != day) {
        choices.attacks = 0;
        choices.guildWarBattleUsedCharVnums.clear();
    }
    const bool fights = choices.guildWarJoinInForTest;
    guildWar->Begin(day, *myGuildInfo,
                    fights ? opponentOf(*myGuildInfo, *guildList, [](auto&) { return true; }) : nullptr);
    if (!fights) guildWar->today.own.opponent_guild_id = 0; // it stays out
    if (const auto own = guildWar->Member(userinfo->pzguid)) own->attack_cnt_today = choices.attacks;
}

void UserDataManagerStandalone::EndWarDay() {
    using enum GuildWarRewardType;
    const DateTime day = guildWar->today.date, next = day.addDays(1);
    const auto result = guildWar->End();
    GuildWarSeason& season = State<GuildWarSeason>();
    season.Note(guildWar->guild, day, result);
    if (result) season.Note(guildWar->today.opponent->id, day, forTheOther(*result));
    DateTime& lastWar = guildWar->lastServed;
    if (result && guildWar->HasServed()) {
        lastWar = day;
        PayForWars(DAILY, day);
    }
    if (next == UtilFunctions::WeekOf(next) && lastWar >= UtilFunctions::WeekOf(day)) PayForWars(WEEKLY, day);
    if (next == GuildWarSeason::BeginOf(next) && lastWar >= GuildWarSeason::BeginOf(day)) PayForWars(SEASON, day);
}

// The guild's place in the season on the evening of this day decides.
void UserDataManagerStandalone::PayForWars(GuildWarRewardType period, DateTime day) {
    const auto places = State<GuildWarSeason>().Ranking(*guildList, GuildWarSeason::BeginOf(day), day.addDays(1));
    const auto own = std::ranges::find(places, guildWar->guild, [](auto& place) { return place->id; });
    if (own == places.end()) return;
    const int others = std::max(1, static_cast<int>(places.size()) - 1);
    const auto prize =
        GameDataTable::Instance().GetCurrentWarRankReward(period, (*own)->rank, 100 * ((*own)->rank - 1) / others);
    if (prize) SendMail("Text_Mail_GuildWar_" + enumText(period), prize->REWARD_INFOS());
}

std::vector<Shared<GuildSeasonRankingInfo>> UserDataManagerStandalone::SeasonPlaces() {
    const DateTime today = guildWar->today.date;
    return State<GuildWarSeason>().Ranking(*AllGuilds(), GuildWarSeason::BeginOf(today), today);
}

Shared<GuildWarInfo> UserDataManagerStandalone::StandingOf(const GuildWarInfo& day) {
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

static Shared<GuildWarGuildInfo> shown(const GuildInfo& guild) {
    return make<GuildWarGuildInfo>(GuildWarGuildInfo{guild.id, guild.name, guild.emblem});
}

Request<Shared<WarInfo>> EmulatedGuildRequests::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) {
    co_await WaitForRandom();
    const auto war = War();
    if (!war) co_return onResponse(nullptr);
    auto answer = make<WarInfo>();
    answer->myGuildInfo = shown(*myGuildInfo);
    answer->myGuildWarInfo = StandingOf(war->today.own);
    if (war->today.opponent) {
        answer->opponentGuildInfo = shown(*war->today.opponent);
        answer->opponentGuildWarInfo = StandingOf(war->today.other);
    }
    for (auto& player : war->players) {
        if (player->guildId != war->guild) continue;
        auto member = make<GuildWarMemberInfo>(*war->Member(player->pzguid));
        if (player->pzguid == userinfo->pzguid) {
            member->my_hero_use_ids = State<WarChoices>().guildWarBattleUsedCharVnums;
            if (auto* hero = charInfo->find(userinfo->leaderHeroID)) // he may have changed
                player->leaderInfo = leaderOf(player->pzguid, **hero);
        }
        answer->members.push_back(make<MemberOffenceInfo>(MemberOffenceInfo{player, member}));
    }
    std::ranges::stable_sort(answer->members, std::greater(), // the first ones get medals
                             [](auto& member) { return member->memberWarInfo->take_flags_season; });
    answer->myGuildWarInfo->join_members.clear();
    for (auto& member : answer->members)
        answer->myGuildWarInfo->join_members.push_back(std::to_string(member->playerInfo->pzguid));
    const auto self = war->Member(userinfo->pzguid);
    userinfo->guildWarOpponent = answer->myGuildWarInfo->opponent_guild_id;
    userinfo->myGuildWarTodayAttackCount = self ? self->attack_cnt_today : 0;
    onResponse(answer);
}

// Somebody else's fight takes some minutes.
static bool isAttackedNow(int64_t member) {
    const auto moment = static_cast<uint64_t>((UserDataManager::Now() - DateTime()).totalMinutes() / 3);
    return Random(static_cast<uint64_t>(member) ^ (moment << 32)).chance(0.2f);
}

Request<Shared<GuildWarSituation>> EmulatedGuildRequests::GetGuildWarBattleInfo(
    int camp, Callback<Shared<GuildWarSituation>> onResponse) {
    co_await WaitForRandom();
    const auto war = War();
    if (!war) co_return onResponse(nullptr);
    auto situation = make<GuildWarSituation>();
    situation->camp = camp; // 0: own guild, 1: opponent, 2: both
    situation->myGuildWarGuildInfo = shown(*myGuildInfo);
    situation->myGuildWarInfo = make<GuildWarInfo>(war->today.own);
    if (war->today.opponent) {
        situation->opponentGuildWarGuildInfo = shown(*war->today.opponent);
        situation->opponentGuildWarInfo = make<GuildWarInfo>(war->today.other);
    }
    for (auto& member : war->members) {
        const bool isOwn = member->guild_id == war->guild;
        if (camp < 0 || camp > 2 || camp == (isOwn ? 1 : 0)) continue;
        auto state = make<GuildWarMemberInfo>(*member);
        const bool isSelf = member->member == userinfo->pzguid;
        if (isSelf) state->my_hero_use_ids = State<WarChoices>().guildWarBattleUsedCharVnums;
        else state->is_defence = member->defence_deck_flags0 > 0 && isAttackedNow(member->member);
        situation->memberInfos.push_back(state);
    }
    for (auto& player : war->players)
        if (camp == 2 || (camp == 0) == (player->guildId == war->guild)) situation->playerInfos.push_back(player);
    onResponse(situation);
}

// ---- Taking part ----

const std::vector<int>& UserDataManagerStandalone::BannedHeroes() {
    if (!State<WarChoices>().guildWarBannedHeroes.empty()) return State<WarChoices>().guildWarBannedHeroes;
    constexpr size_t count = 3;
    Rows<CHeroData> kinds = GameDataTable::Instance().GetHeroInfos();
    std::erase_if(kinds, [](auto& kind) { return !kind->Appearance; });
    gameRandom().shuffle(kinds);
    for (auto& kind : kinds)
        if (State<WarChoices>().guildWarBannedHeroes.size() < count)
            State<WarChoices>().guildWarBannedHeroes.push_back(kind->vnum);
    return State<WarChoices>().guildWarBannedHeroes;
}

Request<Shared<std::vector<int>>> EmulatedGuildRequests::GetGuildWarBannedHeroesInfo(
    Callback<Shared<std::vector<int>>> onResponse) {
    co_await WaitForRandom();
    onResponse(make<std::vector<int>>(BannedHeroes()));
}

Request<bool> EmulatedGuildRequests::GetGuildWarJoinIn(Callback<bool> onResponse) {
    co_await WaitForRandom();
    if (War()) onResponse(State<WarChoices>().guildWarJoinInForTest);
    co_await nextFrame();
}

Request<> EmulatedGuildRequests::SetGuildWarJoinIn(bool bJoinIn) {
    co_await WaitForRandom();
    if (!War()) co_return; // that of today goes on
    if (myGuildInfo->owner == userinfo->pzguid) State<WarChoices>().guildWarJoinInForTest = bJoinIn;
    else MessageBox::Tell("Text_GuildWar_OnlyGuildOwnerCanSetToJoinIn");
    co_await nextFrame();
}

// ---- Defence ----

Request<> EmulatedGuildRequests::GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) {
    co_await WaitForRandom();
    co_await parties().GetPartyInfo();
}

// A kind of hero defends once, in whatever form.
static bool mayDefend(const UserDataManager& player, const Party& party, const std::vector<int>& banned) {
    const GameDataTable& tables = GameDataTable::Instance();
    std::vector<int> blocked;
    auto block = [&](int vnum) {
        for (auto& form : tables.GetSelectHeroAwakeInfos(vnum)) blocked.push_back(form->vnum);
    };
    for (int vnum : banned) block(vnum);
    for (int64_t id : party.GetPartySlotArr()) {
        const auto hero = player.charInfo->valueOr(id, nullptr);
        if (!hero) continue;
        if (std::ranges::find(blocked, hero->vnum) != blocked.end()) return false;
        block(hero->vnum);
    }
    return true;
}

Request<bool> EmulatedGuildRequests::SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex,
                                                             Callback<bool> response) {
    co_await WaitForRandom();
    if (!War()) co_return;
    if (!IsGuildWarDefenceTime()) {
        MessageBox::Tell("Text_NotAvailableTimeToSetGuildWarDefenceParty");
    } else if (!mayDefend(*this, *defenceParty, BannedHeroes())) {
        MessageBox::Tell("Text_NotAvailableHeroForGuildWarDefenceParty");
    } else {
        co_await parties().SetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, partyIndex, defenceParty);
        response(true);
    }
}

Shared<Party> UserDataManagerStandalone::GuildWarDeckOf(int64_t player, int deck) {
    auto& party = guildWar->decks[{player, deck}];
    if (!party) party = MakeArenaOpponentParty(deck == 0 ? ProfileOf(player)->leaderInfo.get() : nullptr);
    return party;
}

Request<Shared<Party>, ById<CharacterInformation>> EmulatedGuildRequests::GetGuildWarDefenceDeck(
    int64_t target, int64_t target_guild_id, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
    Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) {
    co_await WaitForRandom();
    if (!War()) co_return;
    if (target == userinfo->pzguid) {
        co_await parties().GetPartyInfo();
        onResponse1(make<Party>(*GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 0)), charInfo);
        onResponse2(make<Party>(*GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 1)), charInfo);
    } else {
        onResponse1(GuildWarDeckOf(target, 0), arenaOpponentHeroes);
        onResponse2(GuildWarDeckOf(target, 1), arenaOpponentHeroes);
    }
    co_await nextFrame();
}

// ---- Attack ----

// Why the party may not attack. Null: it may.
static const char* whyNotAttack(const UserDataManager& player, const GuildWarLife& war, int64_t target, int deck,
                                const Party& party, const std::vector<int>& used) {
    const auto self = war.Member(player.userinfo->pzguid), defender = war.Member(target);
    if (!player.IsGuildWarOffenceTime()) return "Text_GuildWar_NotAvailableTimeToAttack";
    if (!self) return "Text_GuildWar_GuildNewbieCannotEnterGuildWarMenu";
    if (!defender) return "Text_GuildWar_Over"; // he was chosen yesterday
    if (self->attack_cnt_today >= Constants::MAX_GUILDWAR_COST) return "Text_GuildWar_AlreadyUsedAllAttackCount";
    if (flagsOf(*defender, deck) <= 0) return "Text_GuildWar_NoRemainingBattleFlag";
    for (int slot = 0; slot < placesIn(PARTY_TYPE::GUILD_ARENA_OFFENCE); slot++) {
        const auto hero = player.charInfo->valueOr(party.Get(slot), nullptr);
        const bool isUsed = hero && std::ranges::any_of(used, [&](int vnum) { return vnum / 10 == hero->vnum / 10; });
        if (isUsed) return "Text_GuildWar_NotAvailableHeroInOffenceParty";
    }
    return nullptr;
}

Request<bool> EmulatedGuildRequests::EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                         Shared<Party> offenceParty, Callback<bool> onResponse) {
    co_await WaitForRandom();
    if (guildWar) guildWar->fight = {}; // a fault may have ended the last one
    const auto war = War();
    if (!war) co_return;
    if (const char* why = whyNotAttack(*this, *war, target_pzguid, defencePartyIndex, *offenceParty,
                                       State<WarChoices>().guildWarBattleUsedCharVnums)) {
        MessageBox::Tell(why);
        co_return;
    }
    onResponse(true);
}

// From here on the attack counts.
Request<bool> EmulatedGuildRequests::EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                              Shared<Party> offenceParty, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto war = War();
    if (!war) co_return;
    war->fight = {target_pzguid, defencePartyIndex, PlayerSession::Number()};
    for (int slot = 0; slot < placesIn(PARTY_TYPE::GUILD_ARENA_OFFENCE); slot++)
        if (const auto hero = charInfo->valueOr(offenceParty->Get(slot), nullptr))
            State<WarChoices>().guildWarBattleUsedCharVnums.push_back(hero->vnum);
    onResponse(true);
}

Request<Shared<RewardInformation>, Shared<BattleResultInformation>> EmulatedGuildRequests::LeaveGuildWarBattle(
    int result, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    co_await WaitForRandom();
    const auto war = War();
    const auto outcome = static_cast<BattleResult>(result);
    const bool won = outcome == BattleResult::WIN;
    auto reward = make<RewardInformation>();
    auto answer = make<BattleResultInformation>();
    const auto fight = war ? std::exchange(war->fight, {}) : GuildWarLife::Fight();
    const auto record = war ? war->Attack(userinfo->pzguid, fight.target, fight.deck,
                                          GuildWarGoals(outcome, playData.get()).flags(), outcome, Now())
                            : nullptr;
    if (record) { // null: the war of that day is over
        war->reports[record->battle_id] = battleStatistics;
        answer->take_flags = record->take_flags;
        answer->opponent_info =
            make<BattleOpponentInformation>(BattleOpponentInformation{record->opponent_level, record->opponent_name});
        State<WarChoices>().attacks = war->Member(userinfo->pzguid)->attack_cnt_today;
        userinfo->myGuildWarTodayAttackCount = State<WarChoices>().attacks;
    }
    WorldDungeonRewardData gain;
    gain.world = WORLD_TYPE::GUILDARENA;
    gain.winPoint = 10;
    reward->GuildContribution = Contribute(gain, won);
    if (record) CountBattle(gain, won, playData.get(), 0);
    response(reward, answer);
    co_await nextFrame();
}

static const Translated warriors([](UserDataManagerStandalone& player, const Translation& translate) {
    if (!player.guildWar) return;
    for (auto& one : player.guildWar->players) translate(one->name);
    std::vector days{&player.guildWar->today};
    for (auto& day : player.guildWar->past) days.push_back(&day);
    for (auto* day : days)
        for (auto* fights : {&day->attacks, &day->defences})
            for (auto& fight : *fights)
                for (auto* name : {&fight->name, &fight->opponent_name}) translate(*name);
});

} // namespace game
