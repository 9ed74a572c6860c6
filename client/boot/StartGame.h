#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// Opens the application's own files and loads the first scene. If the files are missing or damaged, the player is told
// and the result is false.
bool StartGame(const std::string& packageFolder);

} // namespace game
