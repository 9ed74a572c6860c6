/*
 * Opens bundles by name and counts their users in the registry. A name becomes a key with the
 * platform ending, the key is expanded to the bundles it depends on, and OpenListed then reuses or
 * opens each of them in turn. The two loaders share this path: one lets a frame pass after each
 * newly opened file, the other finishes within the call. Both return null without a bundle list or
 * after damage was reported, so the list has to be there before Startup can load anything.
 */
#include "client/assets/AssetBundleManager.h"
#include "client/settings/BuildVersion.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/draw/Texture.h"
#include "engine/store/Files.h"

namespace game {

Task<> AssetBundleManager::Startup(std::function<void(int done, int total)> progress) {
    log::info("Startup");
    if (!buildVersion) co_return;
    co_await registry.LoadCommonBundles(std::move(progress));
    // LoadCommonBundles returns early if the manifest could not be read, and has no result to show
    // it, so the state is checked here.
    if (!registry.IsLoad()) co_await ReportDamage("build");
}

Ref<Bundle> AssetBundleManager::OpenFile(const std::string& fileName) {
    const std::string downloaded = DownloadedFile(fileName);
    const std::string packaged = packageFolder + "/" + PlatformString() + "/" + fileName;
    // A downloaded file wins over the packaged one of the same name. There is no second try: if it
    // exists, the result of opening it is final.
    if (Files::exists(downloaded)) return Bundle::open(downloaded);
    if (!IsFulldownloadAPK || !Files::exists(packaged)) return nullptr;
    log::info("[AssetBundle] Use LocalAsset: {0}", fileName);
    return Bundle::open(packaged);
}

std::vector<std::string> AssetBundleManager::WithDependencies(const std::string& key) const {
    if (!registry.IsLoad()) return {};
    std::vector<std::string> keys = registry.GetDefendencies(key);
    // The bundle itself comes last, so its dependencies are open before it.
    keys.push_back(key);
    return keys;
}

AssetBundleManager::Opened AssetBundleManager::OpenListed(const std::string& key, const char* caller) {
    log::info("[{0}]Try load assetbundle : {1}", caller, key);
    const double begin = realTime();
    auto info = buildVersion->FindBundleInfo(key);
    if (!info) {
        log::warning("Do Not BundleManage, Check BundleName -> [{0}]", key);
        log::warning("[{0}] Failed to load the BundleName [{1}]", caller, key);
        return Opened::Unlisted;
    }
    if (Ref<Bundle> open = registry.BundleLoaded(key)) {
        // The bundle is already in the registry, so this call only raises its count by one for the
        // new user.
        registry.SetBundle(key, open);
        return Opened::Before;
    }
    Ref<Bundle> bundle = OpenFile(info->FileName());
    if (!bundle) {
        log::error("[{0}]Text_AssetFileNotFound {1}", caller, key);
        return Opened::Failed;
    }
    registry.SetBundle(key, bundle);
    log::info("[AssetBundle] Loaded. {0} : {1} s", key, realTime() - begin);
    return Opened::Now;
}

// "Icon" becomes "icon_Android": only the name is lowered here, while the registry lowers the
// whole key for its own lookups.
static std::string keyOf(const std::string& bundleName) {
    return lower(bundleName) + "_" + AssetBundleManager::PlatformString();
}

Task<Ref<Bundle>> AssetBundleManager::LoadAssetBundle(std::string bundleName) {
    const std::string key = keyOf(bundleName);
    const auto list = buildVersion;
    if (!list || hasReportedDamage) co_return nullptr;
    for (auto& each : WithDependencies(key)) {
        Opened opened = OpenListed(each, "LoadAssetBundle");
        if (opened == Opened::Failed) {
            co_await ReportDamage(each);
            co_return nullptr;
        }
        // Only a newly opened file costs a frame. With three keys of which two are open already,
        // the task waits once.
        if (opened == Opened::Now) co_await nextFrame();
        if (buildVersion != list) co_return nullptr; // the title screen was loaded and has reset this class
    }
    // OpenListed returns only a state, so the bundle is looked up. An unlisted key does not stop
    // the loop and ends here as null.
    Ref<Bundle> bundle = registry.BundleLoaded(key);
    if (!bundle) log::error("[LoadAssetBundle] Failed to load {0}", key);
    co_return bundle;
}

Ref<Bundle> AssetBundleManager::LoadAssetBundleImmediate(const std::string& bundleName) {
    const std::string key = keyOf(bundleName);
    if (!buildVersion || hasReportedDamage) return nullptr;
    for (auto& each : WithDependencies(key)) {
        if (OpenListed(each, "LoadAssetBundleImmediate") != Opened::Failed) continue;
        // This function cannot wait, so the report runs as a task of its own.
        start(ReportDamage(each));
        return nullptr;
    }
    return registry.BundleLoaded(key);
}

bool AssetBundleManager::IsLoading() const { return processingCount > 0 && isSceneLoading(); }

// ---- Pictures ----

// Returns "gold" for "Assets/data/icons/gold.png".
static std::string bareName(const std::string& path) {
    // Without a slash, rfind returns npos, and adding 1 wraps it to 0, so the whole name is kept.
    // The name ends at its first dot: "a.b.png" gives "a".
    std::string name = path.substr(path.rfind('/') + 1);
    return name.substr(0, name.find('.'));
}

Ref<Texture> AssetBundleManager::GetIcon(const std::string& iconName) {
    if (iconName.empty()) return nullptr;
    return AssetBundleManager_Bundle::Instance().LoadFromCommonAssetBundle<Texture>(bareName(iconName));
}

Ref<Texture> AssetBundleManager::LoadCommonResource(const std::string& resourceName, bool bOnce) {
    if (!buildVersion) {
        if (bOnce) ReleaseCommonResourceAssetBundle();
        return nullptr;
    }
    // The member keeps the bundle between calls, so a series of calls with bOnce false adds only
    // one user.
    if (!commonResourceAssetBundle) commonResourceAssetBundle = LoadAssetBundleImmediate("commonresources");
    if (!commonResourceAssetBundle) {
        log::error("[LoadCommonResource] assetBundle is null!");
        return nullptr;
    }
    Ref<Texture> picture = commonResourceAssetBundle->load<Texture>(bareName(resourceName));
    if (bOnce) ReleaseCommonResourceAssetBundle();
    return picture;
}

void AssetBundleManager::ReleaseCommonResourceAssetBundle() {
    ReleaseHeld(commonResourceAssetBundle, Bundle::Taken::Stays);
}

} // namespace game
