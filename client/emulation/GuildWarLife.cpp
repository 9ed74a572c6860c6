#include "client/emulation/GuildWarLife.h"

#include <algorithm>
#include <tuple>

#include "client/data/Constants.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

int& flagsOf(GuildWarMemberInfo& member, int deck) {
    return deck == 0 ? member.defence_deck_flags0 : member.defence_deck_flags1;
}

static Shared<GuildWarMemberInfo> memberIn(const std::vector<Shared<GuildWarMemberInfo>>& members, int64_t player) {
    const auto found = std::ranges::find(members, player, [](auto& member) { return member->member; });
    return found == members.end() ? nullptr : *found;
}
Shared<GuildWarMemberInfo> GuildWarLife::Member(int64_t player) const { return memberIn(members, player); }

bool GuildWarLife::HasServed() const {
    return joined.date() < today.date ||
           std::ranges::any_of(today.attacks, [this](auto& fight) { return fight->pzguid == self; });
}

// Returns the members who can fight in the war of the day `today`. The player is missing if he joined the guild after
// that day. Otherwise he stands first, so that he takes part even if only a few members are needed.
GuildWarLife::Fighters GuildWarLife::FightersOf(const GuildInfo& from) const {
    Fighters fighters = from.guild_members.value_or(Fighters());
    const auto isSelf = [this](auto& member) { return member->pzguid == self; };
    if (today.date < joined.date()) std::erase_if(fighters, isSelf);
    std::ranges::stable_partition(fighters, isSelf);
    return fighters;
}

void GuildWarLife::Join(const Fighters& fighters, GuildWarInfo& side) {
    for (auto& one : fighters) {
        auto player = make<GuildWarPlayerInfo>();
        player->pzguid = one->pzguid;
        player->name = one->name;
        player->level = one->level;
        player->guildId = side.guild_id;
        player->leaderInfo = one->leaderInfo;
        players.push_back(player);
        auto member = make<GuildWarMemberInfo>();
        member->guild_id = side.guild_id;
        member->member = one->pzguid;
        member->is_join = 1;
        member->defence_deck_flags0 = member->defence_deck_flags1 = Constants::MAX_GUILDWAR_POINT;
        if (const auto before = seasonRecords.find(one->pzguid); before != seasonRecords.end()) {
            member->attack_cnt_season = before->second->attack_cnt_season;
            member->take_flags_season = before->second->take_flags_season;
        }
        members.push_back(member);
        side.join_members.push_back(std::to_string(one->pzguid));
        side.members++;
    }
    side.keep_flags = side.members * Constants::MAX_GUILDWAR_DECK * Constants::MAX_GUILDWAR_POINT;
}

void GuildWarLife::Begin(DateTime date, const GuildInfo& own, const Shared<GuildInfo>& opponent) {
    for (auto& member : members) seasonRecords[member->member] = member;
    if (!seasonRecords.empty() && GuildWarSeason::BeginOf(date) != GuildWarSeason::BeginOf(today.date))
        seasonRecords.clear();
    today = {};
    plannedAttacks.clear();
    fight = {}; // an unfinished attack of the player belongs to the previous war
    players.clear();
    members.clear();
    guild = today.own.guild_id = own.id;
    today.date = date;
    today.own.opponent_guild_id = -own.id; // this value means "no opponent was found"; replaced below if there is one
    Fighters ours = FightersOf(own);
    if (!opponent) return Join(ours, today.own);
    Fighters theirs = FightersOf(*opponent);
    const size_t fighters = std::min(ours.size(), theirs.size());
    ours.resize(fighters);
    theirs.resize(fighters);
    today.opponent = opponent;
    today.other.guild_id = opponent->id;
    Join(ours, today.own);
    Join(theirs, today.other);
    today.own.opponent_guild_id = opponent->id;
    today.other.opponent_guild_id = own.id;
    PlanAttacks(today.own.join_members, today.other.join_members);
    PlanAttacks(today.other.join_members, today.own.join_members);
    std::ranges::stable_sort(plannedAttacks, {}, &PlannedAttack::when);
}

// Plans the attacks of this day: two of three members attack once, between 6:00 and 23:00. The player is left out.
void GuildWarLife::PlanAttacks(const std::vector<std::string>& attackers, const std::vector<std::string>& defenders) {
    Random& random = gameRandom();
    if (defenders.empty()) return;
    for (size_t i = 0; i < attackers.size(); i++) {
        const int64_t attacker = toInt64(attackers[i]);
        if (i % 3 == 2 || attacker == self) continue;
        PlannedAttack attack{.attacker = attacker, .defender = toInt64(*random.pick(defenders))};
        attack.deck = random.range(0, Constants::MAX_GUILDWAR_DECK);
        attack.flags = random.range(2, 4);
        attack.isHeldOff = random.chance(0.2f);
        attack.when = today.date.addMinutes(random.range(6 * 60, 23 * 60));
        if (attack.when > (attack.defender == self ? joined : founded)) plannedAttacks.push_back(attack);
    }
}

void GuildWarLife::Continue(DateTime until) {
    while (!plannedAttacks.empty() && plannedAttacks.front().when <= until) {
        const PlannedAttack attack = plannedAttacks.front();
        plannedAttacks.erase(plannedAttacks.begin());
        const bool isHeldOff =
            attack.defender == self && holds ? holds(attack.attacker, attack.deck) : attack.isHeldOff;
        if (const auto record = Attack(attack.attacker, attack.defender, attack.deck, isHeldOff ? 0 : attack.flags,
                                       isHeldOff ? BattleResult::LOSE : BattleResult::WIN, attack.when))
            record->isUntold = true;
    }
}

Shared<BattleRecordInfo> GuildWarLife::Attack(int64_t attacker, int64_t defender, int deck, int flags,
                                              BattleResult result, DateTime when) {
    const auto from = Member(attacker), to = Member(defender);
    if (!from || !to) return nullptr;
    int& left = flagsOf(*to, deck);
    const int taken = std::clamp(flags, 0, left);
    left -= taken;
    from->attack_cnt_today++;
    from->attack_cnt_season++;
    from->take_flags_today += taken;
    from->take_flags_season += taken;
    const bool isOwn = from->guild_id == guild;
    GuildWarInfo &winner = isOwn ? today.own : today.other, &loser = isOwn ? today.other : today.own;
    winner.attack_cnt++;
    winner.take_flags += taken;
    loser.lost_flags += taken;
    loser.keep_flags -= taken;

    auto playerOf = [this](int64_t id) {
        return **std::ranges::find(players, id, [](auto& player) { return player->pzguid; });
    };
    // The record names the member of the player's guild first, whether he has attacked or was attacked.
    const GuildWarPlayerInfo mine = playerOf(isOwn ? attacker : defender),
                             other = playerOf(isOwn ? defender : attacker);
    auto record = make<BattleRecordInfo>();
    record->battle_id = ++lastFight;
    record->pzguid = mine.pzguid;
    record->name = mine.name;
    record->level = mine.level;
    std::tie(record->leader_vnum, record->leader_cnum) = lookOf(mine.leaderInfo.get());
    record->opponent_pzguid = other.pzguid;
    record->opponent_name = other.name;
    record->opponent_level = other.level;
    std::tie(record->opponent_leader_vnum, record->opponent_leader_cnum) = lookOf(other.leaderInfo.get());
    record->status = enumText(isOwn ? result : resultForOpponent(result));
    (isOwn ? record->take_flags : record->lost_flags) = taken;
    record->battleDateTime = when;
    auto& list = isOwn ? today.attacks : today.defences;
    list.insert(list.begin(), record);
    return record;
}

GuildWarSeason::Result GuildWarLife::End() {
    constexpr size_t remembered = Constants::GUILDWAR_RECORD_DAYS;
    Continue(today.date.addDays(1));
    past.insert(past.begin(), today);
    if (past.size() > remembered) past.resize(remembered);
    if (!today.opponent) return std::nullopt;
    const int own = today.own.take_flags + today.own.keep_flags,
              other = today.other.take_flags + today.other.keep_flags;
    return own > other ? BattleResult::WIN : own < other ? BattleResult::LOSE : BattleResult::DRAW;
}

} // namespace game
