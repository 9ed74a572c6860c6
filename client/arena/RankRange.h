#pragma once

#include <string>

namespace game {

struct CArenaReward;

// Texts for the ranks that get a reward.
std::string percentRange(float from, float to); // for example "Top 50%"
int topPercent(double percent); // rounded, and at least 1: even the first player belongs to the top 1%
std::string rankRange(const CArenaReward& reward);

} // namespace game
