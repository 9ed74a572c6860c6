#pragma once

namespace game {

// Goes from the title into the town without a player, to check a finished build. Returns false if the town isn't
// reached within two minutes, which standard error reports, or if the log contains an error.
bool VisitTown();

} // namespace game
