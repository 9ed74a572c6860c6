#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// From nothing to the first scene; frames do the rest. False, with a word in the log, when the game's own files are
// missing in this folder.
bool StartGame(const std::string& packageFolder);

} // namespace game
