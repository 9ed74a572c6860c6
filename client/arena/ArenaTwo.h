#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class Party;

namespace UtilFunctions {
// Begins a battle of the second arena against a random party from the game's tables.
Task<> BattleProcess(Shared<Party> enterParty);
} // namespace UtilFunctions

} // namespace game
