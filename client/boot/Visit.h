#pragma once

namespace game {

// Tests a finished build: taps the title screen and waits for the town. Returns false if the town does not appear, or
// if an error is logged.
bool VisitTown();

} // namespace game
