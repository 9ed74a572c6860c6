#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/DateTime.h"

// What made-up players do, in guilds and elsewhere. On most days they come by, and then win some fights, which count for the
// guild as those of the player do. It follows from the player and the date alone: whoever looks again sees the same, and so do
// pages that look at different times.
namespace game {

// Their accounts. Members of a better guild do more.
constexpr int64_t memberAccount(int guild, int place) { return 10000 + 100 * guild + place; } // all from 0
constexpr int64_t callerAccount(int name) { return 20000 + name; } // of somebody who may join the player's guild

std::optional<DateTime> visitOf(int64_t member, DateTime day); // empty: he stays away
DateTime lastSeen(int64_t player, DateTime until);
int workOf(int64_t member, DateTime from, DateTime until); // his points for the guild in between

} // namespace game
