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
        bool bNoRelease = false; // stays open until the title is loaded again
    };

    static AssetBundleManager_Bundle& Instance();

    bool IsLoad() const { return manifest.has_value(); }
    void Initialize(); // reads which bundles need which others
    void UnloadAllBundles();
    Task<> LoadCommonBundles(std::function<void(int done, int total)> progress); // what all screens use

    // The names are bundle keys such as "bgm_Android", in any letter case.
    std::vector<std::string> GetDefendencies(const std::string& bundleKey) const; // direct and indirect ones
    std::string BundleOfTemplate(const std::string& name) const; // its name without platform; empty if there is none
    Ref<Bundle> BundleLoaded(const std::string& name);
    void SetBundle(const std::string& name, Ref<Bundle> bundle); // or adds a reference
    // Taken::Goes destroys all assets that were loaded from the bundle when it closes.
    void Release(const std::string& name, Bundle::Taken taken);
    void Release(Ref<Bundle> bundle, Bundle::Taken taken);
    int RefCount(const std::string& name) const;
    std::string FindBroken() const; // the key of a bundle with an unreadable file, or an empty text

    template <class T>
    Ref<T> LoadFromCommonAssetBundle(const std::string& name) const { // from the first with an asset of that name
        Ref<Bundle> bundle = CommonBundleWith(name);
        return bundle ? bundle->load<T>(name) : nullptr;
    }

private:
    Ref<Bundle> CommonBundleWith(const std::string& name) const;

    std::optional<BundleManifest> manifest;
    OrderedMap<std::string, BundleInfo> bundle_dictionary; // by lower-case key
    std::vector<Ref<Bundle>> common_bundles;
    std::string closedBroken; // the key of the last one that was closed with such a file, and can be fetched again
};

} // namespace game
