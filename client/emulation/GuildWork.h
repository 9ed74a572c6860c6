#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/DateTime.h"

// What the made-up members of guilds do. On most days they come by, and then win some fights, which count for the guild as
// those of the player do. It follows from the member and the date alone: whoever looks again sees the same, and so do pages
// that look at different times.
namespace game {

std::optional<DateTime> visitOf(int64_t member, DateTime day); // empty: he stays away
DateTime lastSeen(int64_t member, DateTime until);
int workOf(int64_t member, DateTime from, DateTime until); // his points for the guild in between

} // namespace game
