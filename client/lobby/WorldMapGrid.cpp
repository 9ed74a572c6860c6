/*
 * Registers the component with an Initialize operation that ignores its argument.
 */
#include "client/lobby/WorldMapGrid.h"

namespace game {

void WorldMapGrid::Initialize(bool) {}

REGISTER(WorldMapGrid, Component) { OPERATIONS(Initialize); }

} // namespace game
