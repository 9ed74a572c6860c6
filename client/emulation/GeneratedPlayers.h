#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"

// Made-up players of a game without a server. The functions create new records, and add nothing to the player's data.
namespace game {

class CharacterInformationFriend;

Shared<FriendInformation> newPlayer(int64_t pzguid, std::string kId, std::string name, int level, int leaderVnum);
std::vector<int> fighters(); // the numbers (vnum) of all playable heroes, in their first form
// Returns the hero number of a player's champion, always the same one for his account. The champion begins with at most
// `mostStars` stars. 0: there is no such hero.
int leaderKindOf(int64_t player, int mostStars = 6);

// Accounts: 1 is the player, 2 to 31 are his opponents in the arena. From 32 on, they lead the rankings of the arena's
// tiers: the best player of each tier comes first, then the second ones. So the best players have names such as
// "Bramble", and only later ones are called "Bramble 2". `place` counts from 0.
inline constexpr int64_t firstRanked = 32;
inline constexpr int arenaTiers = 6;
constexpr int64_t rankedPlayer(int tier, int place) { return firstRanked + arenaTiers * place + arenaTiers - tier; }
constexpr int tierOfRanked(int64_t player) {
    return arenaTiers - static_cast<int>((player - firstRanked) % arenaTiers);
}
inline constexpr int64_t lastRanked = rankedPlayer(1, 199);

// Return a name in the player's language; `number` counts from 1. When all names are used, they begin again with
// "Bramble 2". Friends, and players who may become friends, have names of their own (friendName).
std::string playerName(int64_t number);
std::string friendName(int64_t number);
inline constexpr int guildNames = 22;
std::string guildName(int64_t number);

// Returns the record of a hero that other players see. `player` is its owner.
Shared<CharacterInformationFriend> leaderOf(int64_t player, const CharacterInformation& hero);

// Returns what this hero looks like as the numbers of a hero form and a costume (0: none), since rankings and battle
// records have nothing else. Both are 0 for null.
std::pair<int, int> lookOf(const CharacterInformation* leader);

} // namespace game
