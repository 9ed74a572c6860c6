#include "client/records/GuildWarRecords.h"

#include "client/records/CharacterInformation.h"
#include "client/records/UserPlayData.h"

namespace game {

GuildWarGoals::GuildWarGoals(BattleResult result, const UserPlayData* fight)
    : won(result == BattleResult::WIN),
      allAlive(won && fight && fight->remainMyHeroCount == static_cast<int>(fight->characters.size())),
      oneMinute(won && fight && fight->play_time <= 60) {}

RECORD(GuildWarGuildInfo) { FIELDS(id, name, emblem); }
RECORD(GuildWarInfo) {
    FIELDS(guild_id, next_join, opponent_guild_id, score, rank, win, draw, lose, victories, take_flags, lost_flags,
           keep_flags, members, join_members, attack_cnt);
}
RECORD(GuildWarMemberInfo) {
    FIELDS(guild_id, member, is_join, my_hero_use_ids, is_defence, defence_deck_flags0, defence_deck_flags1,
           attack_cnt_today, attack_cnt_season, take_flags_today, take_flags_season);
}
RECORD(GuildWarPlayerInfo) { FIELDS(pzguid, name, level, guildId, leaderInfo); }
RECORD(MemberOffenceInfo) { FIELDS(playerInfo, memberWarInfo); }
RECORD(WarInfo) { FIELDS(myGuildInfo, myGuildWarInfo, opponentGuildInfo, opponentGuildWarInfo, members); }
RECORD(GuildWarSituation) {
    FIELDS(camp, myGuildWarGuildInfo, opponentGuildWarGuildInfo, myGuildWarInfo, opponentGuildWarInfo, playerInfos,
           memberInfos);
}
RECORD(GuildWarGuildDetailInfo) { FIELDS(id, name, level, emblem, leader, leader_name, leader_vnum, leader_cnum); }
RECORD(BattleRecordInfo) {
    FIELDS(battle_id, pzguid, name, level, leader_vnum, leader_cnum, opponent_pzguid, opponent_name, opponent_level,
           opponent_leader_vnum, opponent_leader_cnum, status, take_flags, lost_flags, battleDateTime);
}
RECORD(BattleOpponentInformation) { FIELDS(level, name); }
RECORD(BattleResultInformation) { FIELDS(take_flags, opponent_info); }
RECORD(GuildSeasonRankingInfo) { FIELDS(id, name, rank, emblem, level, score, win, draw, lose, victories, members); }
RECORD_FROM(MyGuildSeasonRankingInfo, GuildSeasonRankingInfo) { FIELDS(leader_name); }
RECORD(TotalSeasonRankingInfo) { FIELDS(myGuildInfo, top100); }

} // namespace game
