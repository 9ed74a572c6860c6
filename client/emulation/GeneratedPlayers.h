#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"

// Made-up other players. None of their records belongs to the player.
namespace game {

class CharacterInformationFriend;

Shared<FriendInformation> newPlayer(int64_t pzguid, std::string kId, std::string name, int level, int leaderVnum);
std::vector<int> fighters(); // the numbers of all heroes whom players lead into battles
int leaderKindOf(int64_t player, int mostStars = 6); // the same one each time

// The player is number 1. The next ones are met in the arena's fights. Those from here on lead the rankings of its tiers, so
// that the best ones have names without a number. `place` counts from 0.
inline constexpr int64_t firstRanked = 32;
inline constexpr int arenaTiers = 6;
constexpr int64_t rankedPlayer(int tier, int place) { return firstRanked + arenaTiers * place + arenaTiers - tier; }
constexpr int tierOfRanked(int64_t player) {
    return arenaTiers - static_cast<int>((player - firstRanked) % arenaTiers);
}
inline constexpr int64_t lastRanked = rankedPlayer(1, 199);

// Names in the player's language, from 1 on. After the last one they begin again with a number: "Bramble 2". Friends, and who
// may become one, have names of their own.
std::string playerName(int64_t number);
std::string friendName(int64_t number);
inline constexpr int guildNames = 22;
std::string guildName(int64_t number);

// Returns the record by which other players see this hero.
Shared<CharacterInformationFriend> leaderOf(int64_t player, const CharacterInformation& hero);

// Returns the same look as the numbers of a hero and a costume, all that rankings and reports of fights have; 0 for null.
std::pair<int, int> lookOf(const CharacterInformation* leader);

} // namespace game
