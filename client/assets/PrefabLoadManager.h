#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "engine/store/Bundle.h"

namespace game {

// Finds the panels of all screens by name. The first request for a panel loads its template and adds a copy to the
// scene.
//
// Each template in content/templates/screens/FOLDER is a panel, which has the template's name and lies in the bundle
// "uiFOLDER". Templates in content/templates/preui are panels, too, in the bundle "preui", which is always open. Only
// panels that differ from these rules are listed in the template "PrefabLoadingManager".
class PrefabLoadManager : public Component {
public:
    struct LoadInfo {
        bool bUnderUICamera = true;
        bool bPreloading = false;  // lies in the bundle "preui", which is always open
        bool bOnlyPrefab = false;  // GetAsset returns the template, which callers copy
        bool bFindInScene = false; // the scene may contain the panel already
        std::string assetBundle;   // for example "lobby" for the bundle "uilobby"
        std::string assetName;     // the path of the template in the bundle

        std::string ASSETNAME() const; // the name of the panel: the last part of assetName

        Ref<Object> prefab;
        Ref<Object> inst;
        bool bFoundInScene = false;
        std::string openedFrom; // the bundle that stays open for this panel
    };

    std::vector<LoadInfo> loadInfos;

    bool Exists(const std::string& name) const; // whether GetAsset can find or load this panel
    // Returns the panel. The first call adds it to the scene. Null: there is no panel with this name.
    Object* GetAsset(const std::string& name);
    Object* GetPrefab(const std::string& name);
    Task<> LoadAhead(std::string name); // loads the panel's template over several frames
    void Release(const std::string& name);
    bool IsInstantiate(const std::string& name);
    bool IsActive(const std::string& name);
    void UnloadAll();
    void LoadPreloadings();

    Ref<Bundle> GetAssetBundle(const std::string& name); // the caller gives it back with ReleaseAssetBundle
    void ReleaseAssetBundle(const std::string& name);

    // Write the names of the loaded panels and their bundles to the log.
    void DumpLoadedPrefabs() const;
    void DumpAssetBundles() const;

private:
    struct Pooled {
        Ref<Bundle> bundle;
        int count = 1;
    };
    LoadInfo* Find(const std::string& name); // null if nobody has asked for this panel yet
    LoadInfo* FindOrAdd(const std::string& name);
    std::optional<LoadInfo> Describe(const std::string& name) const;
    Object* Load(LoadInfo& info);
    void LoadPrefab(LoadInfo& info);
    void Release(LoadInfo& info, bool Force);

    std::unordered_map<std::string, LoadInfo> loadInfosMap; // all panels that somebody has asked for, by name
    OrderedMap<std::string, Pooled> assetBundlePool;
};

} // namespace game
