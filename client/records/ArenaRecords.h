#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/records/FriendInformation.h"

namespace game {

class NewItemInformation;
class CharacterInformation;

// How a fight has ended for the player. REVENGE_FINISH: he lost, and has taken revenge since.
ENUM(ARENA_BATTLE_STATUS, NONE, WIN, LOSE, REVENGE_FINISH, DRAW);

// Another player: an opponent, an attacker or an entry of a ranking.
struct ArenaOpponentInformation {
    int64_t pzguid = 0;
    int win = 0;
    int draw = 0;
    int lose = 0;
    std::string name;
    int level = 0;
    int score = 0;
    int leader_vnum = 0;
    int leader_cnum = 0;
    ARENA_TIER tier = ARENA_TIER::UNRANK;
    ARENA_BATTLE_STATUS status = ARENA_BATTLE_STATUS::NONE;
    DateTime battleTime;
    int64_t battle_id = 0;
    int64_t guildId = 0;
    Shared<FriendGuidlInfo> guildInfo; // null: in no guild
    int rank = 0;

    virtual ~ArenaOpponentInformation() = default;
};

struct ArenaInfomation {
    ARENA_TIER grade = ARENA_TIER::UNRANK;
    int score = 0;
    DateTime nextRefreshTime;
    int win = 0;
    int lose = 0;
    int draw = 0;
    int64_t league_rank = 0;
    double rank_pct = 0;
    int64_t rank = 0;
    double allrank_pct = 0;
    int64_t prev_rank = 0;
    int64_t prev_rank_total = 0;
    ARENA_TIER prev_grade = ARENA_TIER::UNRANK;
    int victories = 0;
    DateTime last_victory_date;
    bool bHasReward = false;
    std::vector<Shared<ArenaOpponentInformation>> topRankInfos;
    std::vector<Shared<ArenaOpponentInformation>> opponents;

    void SortOpponents(); // by score, then by level, the lowest first
    TimeSpan RemainTime() const; // time until new opponents come; negative once they are due
    bool IsRanker() const; // true: the reward depends on `rank`; false: on `rank_pct`
};

struct ArenaResultInfomation {
    int my_score_prev = 0;
    int my_score_next = 0;
    int opponent_score_prev = 0;
    int opponent_score_next = 0;
    Shared<ArenaOpponentInformation> opponent_info;
    int bonus_score = 0;
    int bonus_honor = 0;
};

struct HallOfHonorInformation : ArenaOpponentInformation {
    DateTime date;
    int partyLeader = 0;
    int64_t party_slot0 = 0;
    int64_t party_slot1 = 0;
    int64_t party_slot2 = 0;
    int64_t party_slot3 = 0;
    int64_t party_slot4 = 0;
    std::vector<Shared<CharacterInformation>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
};

struct WorldBossInfo {
    int boss_id = 0;
    int64_t MyScore = 0;
    int64_t MyRank = 0;
    int EnterCount = 0; // entries used today
    bool bReward = false; // true: the last season's reward is collected, or the player has earned none
};

struct WorldBossRankInfo {
    int64_t pzguid = 0;
    std::string GuildName;
    int GuildEmblem = 0;
    std::string userName;
    int userLevel = 0;
    int64_t leader_vnum = 0;
    int64_t leader_cnum = 0;
    int Rank = 0;
    double Rank_percent = 0;
    int64_t currentScore = 0;
    int64_t MaxScore = 0;
};

} // namespace game
