#pragma once

#include <optional>

namespace game {

class UserDataManager;

struct NewLevels {
    int before = 0, level = 0;
    int crystals = 0; // reward for all new levels together
};

// Returns the levels that the player has reached but not been told of, and marks them as told; empty if there are none.
std::optional<NewLevels> takeNewLevels(UserDataManager& player);

// Whether the player gets a letter with further rewards for one of the levels from `before` + 1 to `level`.
bool hasLevelGift(int before, int level);

} // namespace game
