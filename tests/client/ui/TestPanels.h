#pragma once

#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"

namespace game {

// Registers a panel with this name that has only the component T, in place of a real panel whose feature is not tested.
template <class T>
Object& addPanel(const char* name) {
    Object& source = World::make(name);
    source.add<T>();
    source.hide();
    PrefabLoadManager::LoadInfo info;
    info.assetName = name;
    info.bPreloading = info.bFindInScene = true;
    info.prefab = source;
    UtilFunctions::GetPrefabLoadManager()->loadInfos.push_back(info);
    return source;
}

} // namespace game
