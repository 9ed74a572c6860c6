/*
 * Finds the panel manager by the name of its object and creates it from its template if there is
 * none yet, so callers need no separate set-up. The loader for pictures is one static object, made
 * at the first call and shared by all callers.
 */
#include "client/assets/UtilAssets.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/PrefabLoadManager.h"
#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace game {

PrefabLoadManager* UtilFunctions::GetPrefabLoadManager() {
    Object* manager = findObject("PrefabLoadingManager");
    if (!manager && !World::isRunning()) return nullptr; // the game is ending, and screens release their panels
    if (!manager) {
        Object* prefab = loadTemplate("PrefabLoadingManager");
        if (!prefab) {
            log::error("[UtilFunctions.GetPrefabLoadManager] Fail to load prefabLoadManager.");
            return nullptr;
        }
        manager = &clone(*prefab);
        manager->setName("PrefabLoadingManager");
    }
    manager->keep(); // stays when the scene changes
    return manager->component<PrefabLoadManager>();
}

LoadFaceIcons* UtilFunctions::GetTextureLoader() {
    static LoadFaceIcons loader;
    return &loader;
}

} // namespace game
