/*
 * Registers the component with an Initialize operation that does nothing.
 */
#include "client/lobby/WorldInfoScript.h"

namespace game {

void WorldInfoScript::Initialize() {}

REGISTER(WorldInfoScript, Component) { OPERATIONS(Initialize); }

} // namespace game
