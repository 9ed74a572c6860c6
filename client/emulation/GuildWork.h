#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/DateTime.h"

// The days of made-up players, in guilds and elsewhere. On most days they come online and win some fights, which earn
// points for their guild like those of the player. All functions compute this from account and date alone, so every
// screen shows the same at any time.
namespace game {

constexpr int64_t memberAccount(int guild, int place) { return 10000 + 100 * guild + place; } // both numbers begin at 0
constexpr int64_t callerAccount(int name) { return 20000 + name; } // a player who may ask to join the player's guild

// Returns when the member comes online on this day; empty: not at all.
std::optional<DateTime> visitOf(int64_t member, DateTime day);
DateTime lastSeen(int64_t player, DateTime until);
int workOf(int64_t member, DateTime from, DateTime until); // the member's points for his guild in this time

} // namespace game
