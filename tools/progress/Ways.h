#pragma once

#include <string_view>
#include <vector>

namespace game {

// Lets players of each way (Hand.h) fight the same battles, with the party of a simulated player who comes there, and
// prints how many they win and how their heroes fare. The words can be a difficulty, one or two stages (from, until),
// the number of players and how many play at once: "hard 1-4 1-6 12 2". With "forgetful" the party is that of such a
// player, with "guests" the friends of the story come along. Without words these are all easy stages, 6 players, and
// one on each core.
void compareWays(const std::vector<std::string_view>& words);

} // namespace game
