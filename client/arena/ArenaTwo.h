#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class Party;

namespace UtilFunctions {
// Begins a battle of the second arena, in the lobby or after another battle. The opponent is a random party from the
// tables.
Task<> BattleProcess(Shared<Party> enterParty);
} // namespace UtilFunctions

} // namespace game
