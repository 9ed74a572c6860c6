#pragma once

#include <string>
#include <vector>

namespace game {

// Notices about features that have opened, as text keys. They are stored until the player comes to the town, so that
// they interrupt no series of battles, and are not lost if he leaves the game.
struct OpenedNews {
    static inline bool arePostponed = false; // true: a level-up does not show the notices, so the town shows them later

    static void add(const std::vector<std::string>& keys);
    static std::string take(); // removes all notices and returns their texts; empty: there are none
};

} // namespace game
