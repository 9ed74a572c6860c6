#pragma once

namespace game {

// Walks through the title into the town without a player, to check a finished build. Returns false, and says why on
// standard error, if it does not get there within two minutes or if the log has an error on the way.
bool VisitTown();

} // namespace game
