#pragma once

#include "client/Game.h"

namespace game {
class PrefabLoadManager;
class LoadFaceIcons;
} // namespace game

namespace game::UtilFunctions {

PrefabLoadManager* GetPrefabLoadManager(); // null if its template is missing or the game is ending
LoadFaceIcons* GetTextureLoader();

} // namespace game::UtilFunctions
