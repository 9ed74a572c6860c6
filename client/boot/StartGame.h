#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// Opens the application's own files and loads the first scene. If the files are missing or damaged, shows the player a
// message and returns false.
bool StartGame(const std::string& packageFolder);

} // namespace game
