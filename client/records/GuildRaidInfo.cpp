#include "client/records/GuildRaidInfo.h"

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "engine/core/Class.h"

namespace game {

bool GuildRaidInfo::allCleared() const {
    auto& tables = GameDataTable::Instance();
    auto stage = tables.GetWorldDungeonInfo(raid_dungeon_id);
    return stage.act != 0 && current_zone >= tables.GetZoneCount(stage.world, stage.act, stage.stage, stage.difficulty);
}

RECORD(GuildRaidRankInfo) { FIELDS(guild_id, dungeon_id, updateTS, clear_count, total_damage, rank, rankPct); }
RECORD(GuildRaidInfo) {
    FIELDS(current_number, join_count, current_zone, current_boss_hp, current_elite_1, current_elite_2, current_elite_3,
           current_elite_4, hasRaidReward, currentJoinUserPZGUID, currentJoinUserStartDate, used_char_infos,
           member_damage_dict, prev_member_damage_dict, member_join_count_dict, used_member_pzguid,
           next_raid_dungeon_id, raid_dungeon_id, raid_dungeon_difficulty, raid_close_datetime, highscore_info);
}

} // namespace game
