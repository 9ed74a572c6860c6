#include "client/assets/AssetBundleManager.h"
#include "client/platform/AnalyticsScript.h"
#include "client/platform/OrvanePlatform.h"

#include "client/model/UserDataManager.h"
#include "client/settings/GameVersion.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"

namespace game {

AssetBundleManager& AssetBundleManager::Instance() {
    static Ref<AssetBundleManager> instance;
    if (!instance) {
        Object& object = World::make("AssetBundleManagerObject");
        object.keep();
        instance = object.add<AssetBundleManager>();
    }
    return *instance;
}

// ---- Addresses ----

// Pages that players open from a desktop take it for one kind of machine.
static constexpr const char* pagePlatform = "WINDOWS";

std::string AssetBundleManager::csUrl() {
    auto user = UserDataManager::Instance ? UserDataManager::Instance->userinfo : nullptr;
    return formatLeniently(ServerInfo::Current().CSFormat,
                           {pagePlatform, GameVersion::MakeString(), user ? user->kId : ""});
}
std::string AssetBundleManager::couponUrl() {
    auto user = UserDataManager::Instance ? UserDataManager::Instance->userinfo : nullptr;
    return formatLeniently(ServerInfo::Current().CouponFormat, {pagePlatform, user ? user->pzguid : 0});
}
std::string AssetBundleManager::storeCd() {
    const std::string& store = ServerInfo::Current().storeCd;
    return store.empty() ? "google" : store;
}

static const bool answersHelpPage = OrvanePlatform::officialPage.always(&AssetBundleManager::csUrl);
static const bool answersLoading =
    AnalyticsScript::isLoading.always([] { return AssetBundleManager::Instance().ProcessingCount() > 0; });

// ---- Memory ----

Task<> AssetBundleManager::UnloadUnusedAssets(bool immediate) {
    if (!immediate && ++pendingUnloadUnusedAssetsCount < 10) co_return;
    log::info("UnloadUnusedAssets (Pending {0})", pendingUnloadUnusedAssetsCount);
    pendingUnloadUnusedAssetsCount = 0;
    co_await nextFrame(); // closed bundles have taken their assets along; nothing else lies about
}

void AssetBundleManager::ReleaseHeld(Ref<Bundle>& bundle, Bundle::Taken taken) {
    registry.Release(bundle, taken);
    bundle = nullptr;
}

Task<> AssetBundleManager::MinimizingUsedMemory() {
    minimizing = true;
    Guard done([this] { minimizing = bPendingLowMemoryWarning = false; });
    heroPrefabCache.Clear();
    ReleaseHeld(themeBundle, Bundle::Taken::Stays);
    ReleaseHeld(themeCommon, Bundle::Taken::Stays);
    co_await UnloadUnusedAssets(true);
}

bool AssetBundleManager::CanMinimize() const {
    return processingCount == 0 && !isSceneLoading() && !minimizing && !findObject("Loading_PageDoor");
}

void AssetBundleManager::OnLowMemory() {
    log::info("[ABM] OnLowMemory");
    bPendingLowMemoryWarning = true;
}

void AssetBundleManager::onLateFrame() {
    if (bPendingLowMemoryWarning && CanMinimize()) start(MinimizingUsedMemory());
}

void AssetBundleManager::onPaused(bool paused) {
    if (paused && CanMinimize()) start(MinimizingUsedMemory());
}

void AssetBundleManager::CleanUp() {
    heroPrefabCache.Clear();
    buildVersion = nullptr;
    ReleaseHeld(bgmBundle, Bundle::Taken::Goes);
    ReleaseHeld(themeBundle, Bundle::Taken::Goes);
    ReleaseHeld(themeCommon, Bundle::Taken::Goes);
    lastSceneTheme.clear();
}

REGISTER(AssetBundleManager, Component) { OPERATIONS(OnLowMemory); }

} // namespace game
