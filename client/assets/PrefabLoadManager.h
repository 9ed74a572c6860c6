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

// The panels of all screens by name. The first request for a panel loads its template and brings it into the scene.
//
// A template in content/templates/screens/FOLDER is a panel of that name, and its bundle is "uiFOLDER"; those in
// content/templates/preui lie in the bundle that is always open. Only panels that differ from this are listed in the
// template "PrefabLoadingManager".
class PrefabLoadManager : public Component {
public:
    struct LoadInfo {
        bool bUnderUICamera = true;
        bool bPreloading = false;  // lies in the bundle that is always open
        bool bOnlyPrefab = false;  // callers make their own copies
        bool bFindInScene = false; // may be there already
        std::string assetBundle;   // "lobby": in the bundle "uilobby"
        std::string assetName;     // path in it

        std::string ASSETNAME() const; // what callers ask for

        Ref<Object> prefab;
        Ref<Object> inst;
        bool bFoundInScene = false;
        std::string openedFrom; // the bundle that is held for it
    };

    std::vector<LoadInfo> loadInfos;

    bool Exists(const std::string& name) const; // whether there is such a panel
    Object* GetAsset(const std::string& name); // in the scene; null if there is no such panel
    Object* GetPrefab(const std::string& name);
    Task<> LoadAhead(std::string name); // its template, over several frames
    void Release(const std::string& name);
    bool IsInstantiate(const std::string& name);
    bool IsActive(const std::string& name);
    void UnloadAll();
    void LoadPreloadings();

    Ref<Bundle> GetAssetBundle(const std::string& name); // give it back
    void ReleaseAssetBundle(const std::string& name);

    // For reports of problems.
    void DumpLoadedPrefabs() const;
    void DumpAssetBundles() const;

private:
    struct Pooled {
        Ref<Bundle> bundle;
        int count = 1;
    };
    LoadInfo* Find(const std::string& name); // among those that have been asked for
    LoadInfo* FindOrAdd(const std::string& name);
    std::optional<LoadInfo> Describe(const std::string& name) const;
    Object* Load(LoadInfo& info);
    void LoadPrefab(LoadInfo& info);
    void Release(LoadInfo& info, bool Force);

    std::unordered_map<std::string, LoadInfo> loadInfosMap; // those that have been asked for
    OrderedMap<std::string, Pooled> assetBundlePool;
};

} // namespace game
