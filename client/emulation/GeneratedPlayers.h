#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"
#include "engine/base/Random.h"

// Made-up other players. None of their records belongs to the player.
namespace game {

struct ArenaOpponentInformation;
class CharacterInformationFriend;

Shared<FriendInformation> newPlayer(int64_t pzguid, std::string kId, std::string name, int level, int leaderVnum);
std::vector<int> fighters(); // the numbers of all heroes whom players lead into battles
int leaderKindOf(int64_t player, int mostStars = 6); // the same one each time

// The player is number 1. The next ones are met in the arena's fights, those from here on lead its rankings.
inline constexpr int64_t firstRanked = 32;

// Names in the player's language, from 1 on. After the last one they begin again with a number: "Bramble 2".
std::string playerName(int64_t number);
std::string guildName(int64_t number);
void joinGuild(ArenaOpponentInformation& player, Random& luck = gameRandom()); // every second player has one

// Returns the record by which other players see this hero.
Shared<CharacterInformationFriend> leaderOf(int64_t player, const CharacterInformation& hero);

// Returns the same look as the numbers of a hero and a costume, all that rankings and reports of fights have; 0 for null.
std::pair<int, int> lookOf(const CharacterInformation* leader);

} // namespace game
