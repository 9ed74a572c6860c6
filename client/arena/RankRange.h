#pragma once

#include <string>

namespace game {

struct CArenaReward;

// Who gets a reward, in words.
std::string percentRange(float from, float to); // "Top 50%"; of all ranked players
int topPercent(double percent); // at least 1: even the first belongs to the top 1%
std::string rankRange(const CArenaReward& reward);

} // namespace game
