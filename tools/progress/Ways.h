#pragma once

#include <string_view>
#include <vector>

namespace game {

// Lets simulated players fight the same battles in each way of enum Way (Hand.h), and prints how many they win and how
// their heroes fare. Examples for `words`:
//
//     hard 1-4 1-6     the stages 1-4 to 1-6 on hard; by default, all easy stages
//     1-4 1-6 12 2     12 players, two at once; by default 6, and as many at once as the processor has cores
//     forgetful        the players overlook half of their gifts
//     guests           the friends whom the story offers come along
void compareWays(const std::vector<std::string_view>& words);

} // namespace game
