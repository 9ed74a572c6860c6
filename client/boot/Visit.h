#pragma once

namespace game {

// Touches the title and waits for the town, to check a finished build. Returns false if the town isn't reached within
// two minutes, or if the log contains an error.
bool VisitTown();

} // namespace game
