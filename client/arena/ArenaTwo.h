#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class Party;

namespace UtilFunctions {
// A battle of the second arena, from the lobby or from the screen of a battle. The tables make up the opponent.
Task<> BattleProcess(Shared<Party> enterParty);
} // namespace UtilFunctions

} // namespace game
