#pragma once

#include "client/Game.h"

namespace game {
class PrefabLoadManager;
class LoadFaceIcons;
} // namespace game

namespace game::UtilFunctions {

PrefabLoadManager* GetPrefabLoadManager(); // null if its template is missing, or when the game ends
LoadFaceIcons* GetTextureLoader();

} // namespace game::UtilFunctions
