#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;
struct UserPlayData;

ENUM(BattleResult, LOSE, WIN, DRAW);

struct GuildWarGuildInfo {
    int64_t id = 0;
    std::string name;
    int emblem = 0;
};

// The state of a guild on a war day.
struct GuildWarInfo {
    int64_t guild_id = 0;
    int next_join = 0;
    int64_t opponent_guild_id = 0; // 0: the guild takes no part in the war; -guild_id: no opponent was found
    int score = 0;
    int rank = 0;
    int win = 0;
    int draw = 0;
    int lose = 0;
    int victories = 0;
    int take_flags = 0;
    int lost_flags = 0;
    int keep_flags = 0;
    int members = 0;
    std::vector<std::string> join_members; // pzguid of each participant, as text
    int attack_cnt = 0;
};

struct GuildWarMemberInfo {
    int64_t guild_id = 0;
    int64_t member = 0;
    int is_join = 0;
    std::vector<int> my_hero_use_ids;
    bool is_defence = false; // somebody is attacking this member now
    int defence_deck_flags0 = 0;
    int defence_deck_flags1 = 0;
    int attack_cnt_today = 0;
    int attack_cnt_season = 0;
    int take_flags_today = 0;
    int take_flags_season = 0;
};

struct GuildWarPlayerInfo {
    int64_t pzguid = 0;
    std::string name;
    int level = 0;
    int64_t guildId = 0;
    Shared<CharacterInformation> leaderInfo;
};

struct MemberOffenceInfo {
    Shared<GuildWarPlayerInfo> playerInfo;
    Shared<GuildWarMemberInfo> memberWarInfo;
};

// The current war of the player's guild. Without an opponent, opponentGuildInfo and opponentGuildWarInfo are nullptr.
struct WarInfo {
    Shared<GuildWarGuildInfo> myGuildInfo;
    Shared<GuildWarInfo> myGuildWarInfo;
    Shared<GuildWarGuildInfo> opponentGuildInfo;
    Shared<GuildWarInfo> opponentGuildWarInfo;
    std::vector<Shared<MemberOffenceInfo>> members;
};

struct GuildWarSituation {
    int camp = 0;
    Shared<GuildWarGuildInfo> myGuildWarGuildInfo;
    Shared<GuildWarGuildInfo> opponentGuildWarGuildInfo;
    Shared<GuildWarInfo> myGuildWarInfo;
    Shared<GuildWarInfo> opponentGuildWarInfo;
    std::vector<Shared<GuildWarPlayerInfo>> playerInfos;
    std::vector<Shared<GuildWarMemberInfo>> memberInfos;
};

struct GuildWarGuildDetailInfo {
    int64_t id = 0;
    std::string name;
    int level = 0;
    int emblem = 0;
    int64_t leader = 0;
    std::string leader_name;
    int leader_vnum = 0;
    int leader_cnum = 0;
};

struct BattleRecordInfo {
    int64_t battle_id = 0;
    int64_t pzguid = 0;
    std::string name;
    int level = 0;
    int leader_vnum = 0;
    int leader_cnum = 0;
    int64_t opponent_pzguid = 0;
    std::string opponent_name;
    int opponent_level = 0;
    int opponent_leader_vnum = 0;
    int opponent_leader_cnum = 0;
    std::string status; // a member of the enumeration BattleResult, such as "WIN"
    int take_flags = 0;
    int lost_flags = 0;
    DateTime battleDateTime;
    bool isUntold = false; // the fight was only simulated, so it has no report
};

struct BattleOpponentInformation {
    int level = 0;
    std::string name;
};

struct BattleResultInformation {
    int take_flags = 0;
    Shared<BattleOpponentInformation> opponent_info;
};

// Which goals an attack in a guild war has reached. Each goal wins a flag, if the defenders have one left.
struct GuildWarGoals {
    GuildWarGoals(BattleResult result, const UserPlayData* fight); // `fight` is null if only the result is known
    int flags() const { return won + allAlive + oneMinute; }

    bool won, allAlive, oneMinute;
};

struct GuildSeasonRankingInfo {
    int64_t id = 0;
    std::string name;
    int rank = 0;
    int emblem = 0;
    int level = 0;
    int score = 0;
    int win = 0;
    int draw = 0;
    int lose = 0;
    int victories = 0;
    int members = 0;
};

struct MyGuildSeasonRankingInfo : GuildSeasonRankingInfo {
    std::string leader_name;
};

struct TotalSeasonRankingInfo {
    Shared<MyGuildSeasonRankingInfo> myGuildInfo; // null: the player's guild is not in this ranking
    std::vector<Shared<GuildSeasonRankingInfo>> top100;
};

} // namespace game
