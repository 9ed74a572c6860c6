#pragma once

namespace game {

// Returns the sprite of a medal: gold, silver and bronze for the ranks 1 to 3, a plain one for all others.
const char* medalOf(int rank);

} // namespace game
