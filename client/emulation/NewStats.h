#pragma once

#include <vector>

namespace game {

// Returns those of `stats` that an item or a rune does not have yet, neither as its main stat nor as an option.
template <class Stat, class Thing>
std::vector<Stat> newStats(std::vector<Stat> stats, Thing& thing) {
    std::erase(stats, thing.main_stat);
    for (auto& option : thing.options()) std::erase(stats, option.stat);
    return stats;
}

} // namespace game
