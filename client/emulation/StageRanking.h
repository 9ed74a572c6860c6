#pragma once

#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

struct DungeonRankInfo;

// Who has won a stage fastest, in a game without a server. The times of other players follow from their number and the
// stage, so that each visit shows the same. The player has his own place among them.
struct StageRanking {
    int stage = 0; // its id
    int64_t own = 0; // the player's best time in seconds; 0: he has not won it

    int Rank() const; // the player's among all players, from 1
    std::vector<Shared<DungeonRankInfo>> Rows(UserDataManagerStandalone& player,
                                              UserDataManager::DUNGEON_RANK_MODE mode) const;
};

} // namespace game
