#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/DateTime.h"

// Simulates when made-up players are online, and how many points they earn for their guilds. The results depend only on
// account and date, so all screens show the same values.
namespace game {

constexpr int64_t memberAccount(int guild, int place) { return 10000 + 100 * guild + place; } // both numbers begin at 0
constexpr int64_t callerAccount(int name) { return 20000 + name; } // a player who may ask to join the player's guild

// Returns when the member comes online on this day; empty: not at all.
std::optional<DateTime> visitOf(int64_t member, DateTime day);
DateTime lastSeen(int64_t player, DateTime until);
int workOf(int64_t member, DateTime from, DateTime until); // the member's points for his guild in this time

} // namespace game
