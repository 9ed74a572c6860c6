#pragma once

#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

struct DungeonRankInfo;

// The players who have won a stage fastest, in a game without a server. The times of made-up players are computed from
// their account and the stage, so they are the same at each visit. The player is ranked among them.
struct StageRanking {
    int stage = 0; // id of the stage
    int64_t own = 0; // the player's best time in seconds; 0: he has not won the stage

    int Rank() const; // the player's rank among all players, from 1
    std::vector<Shared<DungeonRankInfo>> Rows(UserDataManagerStandalone& player,
                                              UserDataManager::DUNGEON_RANK_MODE mode) const;
};

} // namespace game
