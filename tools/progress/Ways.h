#pragma once

#include <string_view>
#include <vector>

namespace game {

// Lets simulated players fight the same battles in each way of enum Way (Hand.h), and prints how many they win and how
// their heroes fare. Each player fights with the party that he has when he reaches the stage. `words` can be a
// difficulty, the first and the last stage, the number of players, and how many of them play at once:
// "hard 1-4 1-6 12 2". With "forgetful", the players miss half of their gifts; with "guests", the friends whom the
// story offers come along. By default, 6 players fight in all easy stages, one on each core.
void compareWays(const std::vector<std::string_view>& words);

} // namespace game
