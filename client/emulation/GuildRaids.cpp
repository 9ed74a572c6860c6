#include "client/emulation/GuildRaids.h"

#include <algorithm>
#include <cmath>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/emulation/Guilds.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

WorldDungeonRewardData GuildRaids::StageOf(const GuildRaidInfo& raid) {
    return GameDataTable::Instance().GetWorldDungeonInfo(raid.raid_dungeon_id);
}

// Returns the guild coins for winning a zone. The table has a row for each difficulty and each of the four zones:
// bronze, silver, gold and complete.
static int rewardFor(const GuildRaidInfo& raid, int zone) {
    const int difficulty = static_cast<int>(raid.raid_dungeon_difficulty);
    const auto grade = static_cast<GUILD_RAID_GRADE>(static_cast<int>(GUILD_RAID_GRADE::EASY_BRONZE) + 4 * difficulty +
                                                     std::clamp(zone, 0, 3));
    for (auto& row : GameDataTable::Instance().GetGuildRaidRewardGrade(grade))
        if (row->reward_0_type == REWARD_TYPE::GUILD_POINT) return toIntOr(row->reward_0_value_0, 0);
    return 0;
}

void GuildRaids::FinishZone(GuildRaidInfo& raid) {
    Guilds::Of(player).life->raidReward += rewardFor(raid, raid.current_zone);
    raid.current_zone++;
    raid.current_boss_hp = raid.current_elite_1 = raid.current_elite_2 = raid.current_elite_3 = raid.current_elite_4 =
        0;
}

// ---- The guild's best raid ----

// Returns the rank of a guild that has dealt this damage in its best raid. For rank 1, the damage must be twice the
// total health of all bosses and elites in the hardest raid. Each halving of the damage costs 14 ranks.
static int rankOf(int damage) {
    const double best = 2.0 * GetAllZoneHP(GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::GUILDRAID).back(), 0);
    return std::clamp(1 + roundToInt(-20 * std::log(std::max(1, damage) / best)), 1, rankedGuilds);
}

static void noteBestRaid(Shared<GuildRaidRankInfo>& best, const GuildRaidInfo& raid, int damage, DateTime when) {
    if (damage <= (best ? best->total_damage : 0)) return;
    best = make<GuildRaidRankInfo>(); // a new record, since copies of the raid in earlier answers share the old one
    best->dungeon_id = raid.raid_dungeon_id;
    best->updateTS = when;
    best->clear_count = raid.current_number;
    best->total_damage = damage;
    best->rank = rankOf(damage);
    best->rankPct = 100.0 * (best->rank - 1) / (rankedGuilds - 1);
}

static void noteBestRaid(GuildLife& life, const GuildRaidInfo& raid) {
    int64_t damage = 0;
    for (auto& [member, dealt] : raid.member_damage_dict) damage += dealt;
    noteBestRaid(life.raid->highscore_info, raid, roundToInt(static_cast<double>(damage)), UserDataManager::Now());
}

// ---- Days ----

static DateTime nextMonday() { return UtilFunctions::WeekOf(UserDataManager::Today()).addDays(7); }

// Returns the id of the hardest raid that suits the player: his best heroes can beat its first boss in one fight. If
// all are too hard, returns the first raid.
int GuildRaids::SuitableRaid() const {
    constexpr int attacksPerFight = 100; // a hero deals about 100 times his attack in one fight
    int64_t attack = 0;
    for (auto& hero : player.StrongestHeroes()) attack += hero->STAT()->ATK;
    int fitting = 0;
    for (auto& stage : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::GUILDRAID)) {
        const auto leaders = GetZoneLeaders(stage, 1, 0);
        const bool isWithinReach = !leaders.empty() && leaders.front()->statInfo->HPMaximum <= attacksPerFight * attack;
        if (fitting == 0 || isWithinReach) fitting = stage.id;
    }
    return fitting;
}

// Simulates fights of other members. Each fight takes 8 to 19 % of the zone's total health: first from the elites, who
// stand in front, then from the boss.
void GuildRaids::LetMembersFight(GuildRaidInfo& raid, int fights) {
    std::vector<int64_t> others;
    for (auto& member : *Guilds::Of(player).own->guild_members)
        if (member->pzguid != player.userinfo->pzguid) others.push_back(member->pzguid);
    fights = std::min(fights, Constants::MAX_GUILDRAID_COST * static_cast<int>(others.size()));
    for (; fights > 0 && !raid.allCleared(); fights--) {
        const auto leaders = GetZoneLeaders(StageOf(raid), raid.current_zone + 1, raid.current_number);
        int* const wounds[] = {&raid.current_boss_hp, &raid.current_elite_1, &raid.current_elite_2,
                               &raid.current_elite_3, &raid.current_elite_4};
        int64_t whole = 0;
        for (auto& leader : leaders) whole += leader->statInfo->HPMaximum;
        const int strength = static_cast<int>(whole * gameRandom().range(8, 20) / 100);
        int damage = 0;
        bool isBeaten = true;
        for (size_t i = 1; i <= leaders.size(); i++) {
            const size_t place = i % leaders.size(); // the boss is the first leader, and is hit last
            const int left = std::max(0, leaders[place]->statInfo->HPMaximum - *wounds[place]);
            const int dealt = std::min(left, strength - damage);
            *wounds[place] += dealt;
            damage += dealt;
            if (dealt < left) isBeaten = false;
        }
        const int64_t fighter = *gameRandom().pick(others);
        raid.member_damage_dict.set(fighter, raid.member_damage_dict.valueOr(fighter, 0) + damage);
        const int entries = raid.member_join_count_dict.valueOr(fighter, 0);
        raid.member_join_count_dict.set(fighter, std::min(entries + 1, Constants::MAX_GUILDRAID_COST));
        if (isBeaten) FinishZone(raid);
    }
}

Shared<GuildRaidInfo> GuildRaids::NewRaid() {
    auto raid = make<GuildRaidInfo>();
    raid->raid_dungeon_id = raid->next_raid_dungeon_id = SuitableRaid();
    raid->raid_dungeon_difficulty = StageOf(*raid).difficulty;
    if (Guilds::Of(player).own->members <= 1) return raid; // a guild that was just founded has no earlier raids
    raid->current_number = 1;
    // The guild's best raid so far is the previous one, which ended last Saturday.
    noteBestRaid(raid->highscore_info, *raid, GetAllZoneHP(StageOf(*raid), 1), nextMonday().addDays(-9));
    raid->current_number = 2;
    while (raid->current_zone == 0 && !raid->allCleared()) LetMembersFight(*raid, 1);
    LetMembersFight(*raid, 2);
    raid->member_join_count_dict.clear(); // the fights above were before today, so no member has used an entry yet
    return raid;
}

Shared<GuildRaidInfo> GuildRaids::Present() {
    Guilds& guilds = Guilds::Of(player);
    if (!guilds.Present()) return nullptr;
    GuildLife& life = *guilds.life;
    if (!life.raid) {
        life.raid = NewRaid();
        // Only the first guild pays the player for zones that it has won before he joined. Otherwise he could collect
        // such rewards again and again by changing guilds.
        if (std::exchange(hasEarlierRewards, true)) life.raidReward = 0;
    } else if (life.raidDay != UserDataManager::Today()) {
        const Shared<GuildRaidInfo> present = life.raid;
        GuildRaidInfo& raid = *present;
        raid.used_member_pzguid.clear();
        raid.member_join_count_dict.clear();
        const bool isWon = raid.allCleared();
        if (isWon || UserDataManager::Today() >= raid.raid_close_datetime) {
            life.raid = make<GuildRaidInfo>(raid); // a new record, since the player may still fight in the old one
            GuildRaidInfo& next = *life.raid;
            const int chosen = std::exchange(life.chosenRaid, 0);
            next.raid_dungeon_id = chosen != 0 ? chosen : SuitableRaid();
            next.next_raid_dungeon_id = next.raid_dungeon_id;
            next.raid_dungeon_difficulty = StageOf(next).difficulty;
            next.current_number += isWon;
            next.current_zone = next.current_boss_hp = next.current_elite_1 = next.current_elite_2 =
                next.current_elite_3 = next.current_elite_4 = 0;
            next.prev_member_damage_dict = std::exchange(next.member_damage_dict, {});
        } else {
            LetMembersFight(raid, 5);
        }
    }
    noteBestRaid(life, *life.raid);
    life.raid->join_count = guilds.day.raidEntries; // the player's entries today, also in a guild that he has left
    life.raid->used_char_infos = guilds.day.raidHeroes;
    life.raidDay = UserDataManager::Today();
    life.raid->raid_dungeon_difficulty = StageOf(*life.raid).difficulty;
    life.raid->raid_close_datetime = life.raid->allCleared() ? UserDataManager::Today().addDays(1) : nextMonday();
    life.raid->hasRaidReward = life.raidReward > 0;
    player.myRaidCost = life.raid->join_count;
    player.myRaidCloseDate = life.raid->raid_close_datetime;
    return life.raid;
}

// ---- Fights ----

GuildRaidInfo& GuildRaids::OfFight() const {
    const GuildLife& life = *Guilds::Of(player).life;
    return life.fought ? *life.fought : *life.raid;
}

void GuildRaids::CountDamage(const UserPlayData& fight) {
    GuildLife& life = *Guilds::Of(player).life;
    GuildRaidInfo& raid = OfFight();
    const int damage = fight.BOSS + fight.ELITE_1 + fight.ELITE_2 + fight.ELITE_3 + fight.ELITE_4;
    const int64_t self = player.userinfo->pzguid;
    raid.member_damage_dict.set(self, raid.member_damage_dict.valueOr(self, 0) + damage);
    if (&raid != life.raid.get()) life.raid->prev_member_damage_dict = raid.member_damage_dict;
    noteBestRaid(life, raid);
}

} // namespace game
