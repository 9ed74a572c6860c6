#pragma once

#include <string>
#include <vector>

namespace game {

// Features that have opened, by the keys of their notices. Between two fights nobody stops for them: the town tells them
// when the player comes home, also if he has left the game before.
struct OpenedNews {
    static inline bool arePostponed = false; // notices are added here instead of being shown

    static void add(const std::vector<std::string>& keys);
    static std::string take(); // all texts, which are told now; empty if there are none
};

} // namespace game
