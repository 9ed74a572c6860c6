#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "engine/store/Bundle.h"

namespace game {

// The open bundles, with a count of the references to each. A bundle closes when all references have been returned.
class AssetBundleManager_Bundle {
public:
    struct BundleInfo {
        Ref<Bundle> bundle;
        int ref_count = 1;
        bool bNoRelease = false; // stays open until the title screen is loaded again
    };

    static AssetBundleManager_Bundle& Instance();

    bool IsLoad() const { return manifest.has_value(); }
    void Initialize(); // reads which other bundles each bundle needs
    void UnloadAllBundles();
    // Opens the bundles that all screens share.
    Task<> LoadCommonBundles(std::function<void(int done, int total)> progress);

    // Bundles are named by keys such as "bgm_Android", in any letter case.
    std::vector<std::string> GetDefendencies(const std::string& bundleKey) const; // all bundles that bundleKey needs
    // Returns the name of the bundle that contains the template, or an empty text.
    std::string BundleOfTemplate(const std::string& name) const;
    Ref<Bundle> BundleLoaded(const std::string& name);
    void SetBundle(const std::string& name, Ref<Bundle> bundle); // adds a bundle, or a reference if it is already open
    // When the bundle closes, Taken::Goes destroys all assets that were loaded from it.
    void Release(const std::string& name, Bundle::Taken taken);
    void Release(Ref<Bundle> bundle, Bundle::Taken taken);
    int RefCount(const std::string& name) const;
    std::string FindBroken() const; // the key of a bundle with an unreadable file, or an empty text

    template <class T>
    Ref<T> LoadFromCommonAssetBundle(const std::string& name) const {
        Ref<Bundle> bundle = CommonBundleWith(name);
        return bundle ? bundle->load<T>(name) : nullptr;
    }

private:
    Ref<Bundle> CommonBundleWith(const std::string& name) const;

    std::optional<BundleManifest> manifest;
    OrderedMap<std::string, BundleInfo> bundle_dictionary; // the keys are in lower case: "bgm_android"
    std::vector<Ref<Bundle>> common_bundles;
    // The key of the last closed bundle that had an unreadable file and can be replaced.
    std::string closedBroken;
};

} // namespace game
