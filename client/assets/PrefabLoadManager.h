#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "engine/store/Bundle.h"

namespace game {

// The panels of all screens by name. The first request loads one and brings it into the scene; the template
// "PrefabLoadingManager" lists them.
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
        bool bLookedUp = false; // somebody has asked for it
        std::string openedFrom; // the bundle that is held for it
    };

    std::vector<LoadInfo> loadInfos;

    Object* GetAsset(const std::string& name);  // in the scene; none when there is no such panel
    Object* GetPrefab(const std::string& name);
    void Release(const std::string& name);
    bool IsInstantiate(const std::string& name);
    bool IsActive(const std::string& name);
    void UnloadAll();
    void LoadPreloadings();

    Ref<Bundle> GetAssetBundle(const std::string& name); // give it back
    void ReleaseAssetBundle(const std::string& name);

private:
    struct Pooled {
        Ref<Bundle> bundle;
        int count = 1;
    };
    LoadInfo* find(const std::string& name);
    Object* Load(LoadInfo& info);
    void LoadPrefab(LoadInfo& info);
    void Release(LoadInfo& info, bool Force);

    OrderedMap<std::string, Pooled> assetBundlePool;
};

} // namespace game
