#pragma once

#include "client/Game.h"

namespace game {
class PrefabLoadManager;
class LoadFaceIcons;
} // namespace game

namespace game::UtilFunctions {

PrefabLoadManager* GetPrefabLoadManager(); // null where its template is missing
LoadFaceIcons* GetTextureLoader();

} // namespace game::UtilFunctions
