/*
 * Holds the open bundles with their user counts, and the manifest that knows which bundles need
 * which others. LoadCommonBundles starts afresh: it closes everything, reads the manifest, loads a
 * fixed set through the manager and exempts all that is then open from release. Later, SetBundle
 * adds users and Release takes them away, closing a bundle when none is left. Dictionary keys are
 * lower case, so callers may write names in any case.
 */
#include "client/assets/AssetBundleManager_Bundle.h"

#include "client/assets/AssetBundleManager.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"

namespace game {

AssetBundleManager_Bundle& AssetBundleManager_Bundle::Instance() { return AssetBundleManager::Instance().registry; }

void AssetBundleManager_Bundle::Initialize() {
    const std::string file = "build_" + AssetBundleManager::PlatformString() + ".bundle";
    // The file is opened directly, because the loaders need the manifest for their dependencies.
    // It therefore has no entry or count in the dictionary and is closed below.
    Ref<Bundle> bundle = AssetBundleManager::Instance().OpenFile(file);
    if (!bundle) {
        log::error("[LoadAssetBundleManifest] Failed to load {0}", file);
        return;
    }
    // Parsing goes into a local value, so a text that fails halfway never reaches the member.
    BundleManifest read;
    auto text = bundle->read("AssetBundleManifest.json");
    if (text && tryFromJson(*text, read)) manifest = std::move(read);
    else log::error("[LoadAssetBundleManifest] Failed to load AssetBundleManifest from {0}", file);
    bundle->close(Bundle::Taken::Goes);
    log::info("[LoadAssetBundleManifest] Initialized");
}

// Closes bundles whatever their count, including those marked bNoRelease. Without the manifest,
// the loaders open nothing until Initialize has read it again.
void AssetBundleManager_Bundle::UnloadAllBundles() {
    for (auto& [name, info] : bundle_dictionary)
        with(info.bundle, [](Bundle& bundle) { bundle.close(Bundle::Taken::Goes); });
    bundle_dictionary.clear();
    common_bundles.clear();
    closedBroken.clear();
    manifest.reset();
}

Task<> AssetBundleManager_Bundle::LoadCommonBundles(std::function<void(int done, int total)> progress) {
    UnloadAllBundles();
    deleteBrokenTemplates();
    Initialize();
    co_await nextFrame();
    if (!IsLoad()) co_return;
    const std::vector<std::string> names = {"ultraasset", "face", "icon", "common", "levels_common", "preui"};
    int done = 0;
    for (auto& name : names) {
        Ref<Bundle> bundle = co_await AssetBundleManager::Instance().LoadAssetBundle(name);
        if (bundle) common_bundles.push_back(bundle);
        else log::error("[LoadCommonBundles] Failed to loade : {0}", name);
        // Failed bundles count as done too, so the progress still reaches 6 of 6.
        progress(++done, static_cast<int>(names.size()));
        co_await nextFrame();
    }
    // This covers the dependencies that the six names brought in as well. Bundles opened later are
    // not marked and close with their last user.
    for (auto& [name, info] : bundle_dictionary) {
        info.bNoRelease = true;
        log::info("[LoadCommonBundles] Common loaded bundle {0}", name);
    }
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);
}

std::vector<std::string> AssetBundleManager_Bundle::GetDefendencies(const std::string& bundleKey) const {
    const std::string ending = "_" + AssetBundleManager::PlatformString();
    // The manifest uses names without the platform ending: "face_Android" is looked up as "face",
    // and each result gets the ending back. The manifest must have been read, and the key must
    // carry the ending.
    std::vector<std::string> keys = manifest->allDependencies(bundleKey.substr(0, bundleKey.size() - ending.size()));
    for (auto& key : keys) key += ending;
    return keys;
}

std::string AssetBundleManager_Bundle::BundleOfTemplate(const std::string& name) const {
    return manifest ? manifest->templates.valueOr(name, "") : "";
}

Ref<Bundle> AssetBundleManager_Bundle::BundleLoaded(const std::string& name) {
    BundleInfo* info = bundle_dictionary.find(lower(name));
    if (!info) return nullptr;
    // An entry can outlive its bundle. It is removed below, so that the next load opens the file
    // again instead of counting a user for nothing.
    if (info->bundle) return info->bundle;
    log::warning("[LoadAssetBundleManifest.BundleLoaded]{0} is null!", name);
    bundle_dictionary.remove(lower(name));
    return nullptr;
}

// If there is an entry, `bundle` is ignored and only the count rises. OpenListed calls
// BundleLoaded first, which clears out dead entries, so a newly opened bundle is really stored.
void AssetBundleManager_Bundle::SetBundle(const std::string& name, Ref<Bundle> bundle) {
    BundleInfo* info = bundle_dictionary.find(lower(name));
    if (info) info->ref_count++;
    else info = &bundle_dictionary.add(lower(name), {bundle});
    log::info("[LoadAssetBundleManifest.SetBundle] ref count {0}", info->ref_count);
}

// Whether a damaged bundle can be replaced when the title screen is loaded again. If not, the game goes on without the
// unreadable content, which is mostly a single hero or place.
static bool canBeFetched(const Bundle& bundle) {
    // The slash belongs to the test: without it, a folder "pack2" would pass for "pack".
    const bool isPackaged = bundle.name().starts_with(AssetBundleManager::packageFolder + "/");
    return !isPackaged || !ServerInfo::Current().CDN.empty();
}

void AssetBundleManager_Bundle::Release(const std::string& name, Bundle::Taken taken) {
    Ref<Bundle> bundle = BundleLoaded(name);
    if (!bundle) return;
    BundleInfo& info = bundle_dictionary.at(lower(name));
    if (info.bNoRelease) return;
    // The count is lowered inside this log call, so the line has to stay even if the message is
    // not wanted. From a count of 2, the first release ends below and the second one closes the
    // bundle.
    log::info("[LoadAssetBundleManifest.Release] ref count {0}", --info.ref_count);
    if (info.ref_count > 0) return;
    bundle_dictionary.remove(lower(name));
    // The entry is gone by now, so FindBroken could not see the damage without this note. It lasts
    // until UnloadAllBundles.
    if (bundle->isBroken() && canBeFetched(*bundle)) closedBroken = lower(name);
    bundle->close(taken);
    log::info("[LoadAssetBundleManifest.Release] Release {0}", name);
}

// Finds the entry by identity; null matches nothing. The name is copied because the other Release
// removes the entry that holds it and still logs the name afterwards. Returning at once also ends
// the loop over the changed dictionary.
void AssetBundleManager_Bundle::Release(Ref<Bundle> bundle, Bundle::Taken taken) {
    for (auto& [name, info] : bundle_dictionary)
        if (bundle && info.bundle == bundle) return Release(std::string(name), taken);
}

// An empty result means no known damage. Open bundles come before the one remembered from closing.
std::string AssetBundleManager_Bundle::FindBroken() const {
    for (auto& [name, info] : bundle_dictionary)
        if (info.bundle && info.bundle->isBroken()) return name;
    return closedBroken;
}

int AssetBundleManager_Bundle::RefCount(const std::string& name) const {
    auto* info = bundle_dictionary.find(lower(name));
    return info ? info->ref_count : 0;
}

// The first match in loading order wins: content in both "ultraasset" and "icon" is taken from
// "ultraasset".
Ref<Bundle> AssetBundleManager_Bundle::CommonBundleWith(const std::string& name) const {
    for (auto& bundle : common_bundles)
        if (bundle && bundle->has(name)) return bundle;
    return nullptr;
}

} // namespace game
