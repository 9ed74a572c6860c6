#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct GuildRaidRankInfo {
    int64_t guild_id = 0;
    int dungeon_id = 0;
    DateTime updateTS;
    int clear_count = 0;
    int total_damage = 0;
    int rank = 0;
    double rankPct = 0;
};

struct GuildRaidInfo {
    int current_number = 0; // how often the guild has won the raid
    int join_count = 0;
    int current_zone = 0;
    // Damage dealt to the boss and to each elite of the current zone, not their remaining health.
    int current_boss_hp = 0;
    int current_elite_1 = 0;
    int current_elite_2 = 0;
    int current_elite_3 = 0;
    int current_elite_4 = 0;
    bool hasRaidReward = false;
    int64_t currentJoinUserPZGUID = 0;
    DateTime currentJoinUserStartDate;
    std::vector<int64_t> used_char_infos;
    OrderedMap<int64_t, int> member_damage_dict;
    OrderedMap<int64_t, int> prev_member_damage_dict;
    OrderedMap<int64_t, int> member_join_count_dict;
    std::vector<int64_t> used_member_pzguid;
    int next_raid_dungeon_id = 0;
    int raid_dungeon_id = 0;
    DUNGEON_DIFFICULTY raid_dungeon_difficulty = DUNGEON_DIFFICULTY::EASY;
    DateTime raid_close_datetime;
    Shared<GuildRaidRankInfo> highscore_info;

    int ZONE_HP() const {
        return current_boss_hp + current_elite_1 + current_elite_2 + current_elite_3 + current_elite_4;
    }
    bool allCleared() const;
};

} // namespace game
