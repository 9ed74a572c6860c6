#pragma once

#include <string>
#include <vector>

namespace game {

// Notices about features that have opened, as text keys. They are stored until the player comes to the town, so that
// they interrupt no series of battles, and are not lost if he leaves the game.
struct OpenedNews {
    static inline bool arePostponed = false; // true: a new level does not show the notices, so they wait for the town

    static void add(const std::vector<std::string>& keys);
    static std::string take(); // removes all notices and returns their texts; empty: there are none
};

} // namespace game
