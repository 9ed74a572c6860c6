/*
 * Orders arena opponents and lists the record fields for arena, hall of honor and world boss data.
 */
#include "client/records/ArenaRecords.h"

#include <algorithm>
#include <tuple>

#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"

namespace game {

void ArenaInfomation::SortOpponents() {
    // Scores decide first, levels only between equal scores: 1200 points at level 30 come before
    // 1200 at level 40, and both before 1300 at level 10. Opponents equal in both keep their
    // order. The list must not contain null, as each pointer is dereferenced.
    std::stable_sort(opponents.begin(), opponents.end(),
                     [](auto& a, auto& b) { return std::tie(a->score, a->level) < std::tie(b->score, b->level); });
}

RECORD(ArenaOpponentInformation) {
    FIELDS(pzguid, win, draw, lose, name, level, score, leader_vnum, leader_cnum, tier, status, battleTime, battle_id,
           guildId, guildInfo, rank);
}
RECORD(ArenaInfomation) {
    FIELDS(grade, score, nextRefreshTime, win, lose, draw, league_rank, rank_pct, rank, allrank_pct, prev_rank,
           prev_rank_total, prev_grade, victories, last_victory_date, bHasReward, topRankInfos, opponents);
}
RECORD(ArenaResultInfomation) {
    FIELDS(my_score_prev, my_score_next, opponent_score_prev, opponent_score_next, opponent_info, bonus_score,
           bonus_honor);
}
// Lists only what this type adds; the opponent's fields come from the base record.
RECORD_FROM(HallOfHonorInformation, ArenaOpponentInformation) {
    FIELDS(date, partyLeader, party_slot0, party_slot1, party_slot2, party_slot3, party_slot4, heroInfo, itemInfo);
}
RECORD(WorldBossInfo) { FIELDS(boss_id, MyScore, MyRank, EnterCount, bReward); }
RECORD(WorldBossRankInfo) {
    FIELDS(pzguid, GuildName, GuildEmblem, userName, userLevel, leader_vnum, leader_cnum, Rank, Rank_percent,
           currentScore, MaxScore);
}

} // namespace game
