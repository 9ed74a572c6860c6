#pragma once

#include <optional>

namespace game {

class UserDataManager;

struct NewLevels {
    int before = 0, level = 0;
    int crystals = 0; // what all of them give
};

// Those that the player has not been told of; from now on he has. What they open waits in OpenedNews.
std::optional<NewLevels> takeNewLevels(UserDataManager& player);

// Whether more than the crystals comes for one of the levels above `before`: a letter brings it.
bool hasLevelGift(int before, int level);

} // namespace game
