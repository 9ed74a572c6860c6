#pragma once

#include <string>

namespace game {

struct CArenaReward;

// Who gets a reward, in words.
std::string percentRange(float from, float to); // "Top 50%"; of all ranked players
std::string rankRange(const CArenaReward& reward);

} // namespace game
