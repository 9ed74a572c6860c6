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
// Returns the number (vnum) of a player's champion, the hero whom others see. An account always gets the same champion,
// who begins with at most `mostStars` stars. Returns 0 if there is no such hero.
int leaderKindOf(int64_t player, int mostStars = 6);

// Account 1 is the player, 2 to 31 are his opponents in the arena. From 32 on, accounts belong to the players of the
// arena's ranking: first the best player of each tier, then the second of each tier, and so on. `place` is the position
// in the tier, from 0.
inline constexpr int64_t firstRanked = 32;
inline constexpr int arenaTiers = 6;
constexpr int64_t rankedPlayer(int tier, int place) { return firstRanked + arenaTiers * place + arenaTiers - tier; }
constexpr int tierOfRanked(int64_t player) {
    return arenaTiers - static_cast<int>((player - firstRanked) % arenaTiers);
}
inline constexpr int64_t lastRanked = rankedPlayer(1, 199);

// These functions return a name in the player's language; `number` counts from 1. After the last name, the first one
// comes again as "Bramble 2". friendName has the names of friends, and of players who may become friends.
std::string playerName(int64_t number);
std::string friendName(int64_t number);
inline constexpr int guildNames = 22;
std::string guildName(int64_t number);

// Returns what other players see of `hero`, who belongs to the account `player`.
Shared<CharacterInformationFriend> leaderOf(int64_t player, const CharacterInformation& hero);

// Returns a hero's look as the numbers of his form (vnum) and his costume (cnum; 0: none), since rankings and battle
// records store nothing else. Both are 0 if `leader` is null.
std::pair<int, int> lookOf(const CharacterInformation* leader);

} // namespace game
