#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "engine/store/Bundle.h"

namespace game {

// The open bundles and how often each was asked for. One closes when it has been given back as often.
class AssetBundleManager_Bundle {
public:
    struct BundleInfo {
        Ref<Bundle> bundle;
        int ref_count = 1;
        bool bNoRelease = false; // open until the next start
    };

    static AssetBundleManager_Bundle& Instance();

    bool IsLoad() const { return manifest.has_value(); }
    void Initialize(); // reads which bundle needs which
    void UnloadAllBundles();
    Task<> LoadCommonBundles(std::function<void(int done, int total)> progress); // what all screens use

    // Bundle keys, such as "bgm_Android". In any letter case.
    std::vector<std::string> GetDefendencies(const std::string& bundleKey) const; // direct and indirect ones
    std::string BundleOfTemplate(const std::string& name) const; // its name without platform; empty if there is none
    Ref<Bundle> BundleLoaded(const std::string& name);
    void SetBundle(const std::string& name, Ref<Bundle> bundle); // or one reference more
    // Goes: all that was taken out of it goes too, when it closes.
    void Release(const std::string& name, Bundle::Taken taken);
    void Release(Ref<Bundle> bundle, Bundle::Taken taken);
    int RefCount(const std::string& name) const;

    template <class T>
    Ref<T> LoadFromCommonAssetBundle(const std::string& name) const { // from the first one with anything of that name
        Ref<Bundle> bundle = CommonBundleWith(name);
        return bundle ? bundle->load<T>(name) : nullptr;
    }

private:
    Ref<Bundle> CommonBundleWith(const std::string& name) const;

    std::optional<BundleManifest> manifest;
    OrderedMap<std::string, BundleInfo> bundle_dictionary; // by lower-case key
    std::vector<Ref<Bundle>> common_bundles;
};

} // namespace game
