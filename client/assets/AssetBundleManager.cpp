/*
 * Keeps the manager object and does its upkeep: web addresses, freeing memory and the reset for
 * the title screen. A low memory warning only sets a flag, and onLateFrame starts the work once
 * CanMinimize finds nothing in the way, while a pause tries it at once. onLateFrame also asks the
 * registry for broken bundles and starts a damage report. CleanUp drops the bundle list, after
 * which the loaders return null until a new list is set.
 */
#include "client/assets/AssetBundleManager.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/platform/AnalyticsScript.h"
#include "client/platform/OrvanePlatform.h"
#include "client/platform/PublicId.h"
#include "client/records/UserInfo.h"
#include "client/settings/GameVersion.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace game {

AssetBundleManager& AssetBundleManager::Instance() {
    static Ref<AssetBundleManager> instance;
    if (!instance) {
        Object& object = World::make("AssetBundleManagerObject");
        object.keep();
        instance = object.add<AssetBundleManager>();
        log::info("Initialize AssetBundleManager!");
    }
    return *instance;
}

// ---- Addresses ----

// The web pages for support and coupons know all desktops by this name.
static constexpr const char* pagePlatform = "WINDOWS";

// Can be called before any player data exists; the ID is then an empty text, where couponUrl puts
// 0. The format receives platform, version and ID in this order.
std::string AssetBundleManager::csUrl() {
    auto self = UserDataManager::Instance ? user().userinfo : nullptr;
    return formatLeniently(ServerInfo::Current().CSFormat,
                           {pagePlatform, GameVersion::MakeString(), self ? publicId(*self) : ""});
}
std::string AssetBundleManager::couponUrl() {
    auto self = UserDataManager::Instance ? user().userinfo : nullptr;
    return formatLeniently(ServerInfo::Current().CouponFormat, {pagePlatform, self ? self->pzguid : 0});
}
std::string AssetBundleManager::storeCd() {
    const std::string& store = ServerInfo::Current().storeCd;
    return store.empty() ? "google" : store;
}

// Nothing here reads these two constants. They exist because their initialisation registers the
// callbacks while the program's static objects are set up.
static const bool answersHelpPage = OrvanePlatform::officialPage.always(&AssetBundleManager::csUrl);
static const bool answersLoading =
    AnalyticsScript::isLoading.always([] { return AssetBundleManager::Instance().ProcessingCount() > 0; });

// ---- Memory ----

Task<> AssetBundleManager::UnloadUnusedAssets(bool immediate) {
    // Calls that are not immediate are collected: nine only count, and the tenth goes on and
    // resets the counter. An immediate call is not counted itself, so after three collected calls
    // it logs 3 as pending.
    if (!immediate && ++pendingUnloadUnusedAssetsCount < 10) co_return;
    const int pending = std::exchange(pendingUnloadUnusedAssetsCount, 0);
    const double begin = realTime();
    // Nothing has to be freed here, since assets are deleted together with their bundles.
    co_await nextFrame();
    log::info("UnloadUnusedAssets {0} (GC 0, Pending {1})", realTime() - begin, pending);
}

Ref<Object> AssetBundleManager::HandOut(Ref<Object> prefab) {
    // Both vectors grow together and share their indexes. Times are appended in rising order,
    // which the binary search in ForgetHandedOut depends on.
    ForgetHandedOut();
    handedOut.push_back(prefab);
    handedOutAt.push_back(realTime());
    return prefab;
}
void AssetBundleManager::ForgetHandedOut() {
    // With times 100, 105 and 112 at time 113, the limit is 103, so `old` is 1 and only the first
    // entry goes.
    const auto old = std::ranges::lower_bound(handedOutAt, realTime() - 10) - handedOutAt.begin();
    handedOut.erase(handedOut.begin(), handedOut.begin() + old);
    handedOutAt.erase(handedOutAt.begin(), handedOutAt.begin() + old);
}

// The member is cleared even if other users keep the bundle open in the registry. An empty member
// is allowed, since the registry finds no match for null.
void AssetBundleManager::ReleaseHeld(Ref<Bundle>& bundle, Bundle::Taken taken) {
    registry.Release(bundle, taken);
    bundle = nullptr;
}

Task<> AssetBundleManager::MinimizingUsedMemory() {
    minimizing = true;
    // The warning flag stays set during the run, but onLateFrame starts no second run because
    // CanMinimize refuses while `minimizing` is true.
    Guard done([this] { minimizing = bPendingLowMemoryWarning = false; });
    // Expired references and the hero cache are dropped first, so they no longer hold templates
    // when the unused ones are deleted below.
    ForgetHandedOut();
    heroPrefabCache.Clear();
    if (themeBundle) log::info("Unload themeBundle.");
    ReleaseHeld(themeBundle, Bundle::Taken::Stays);
    if (themeCommon) log::info("Unload themeCommon.");
    ReleaseHeld(themeCommon, Bundle::Taken::Stays);
    // During a battle, all templates stay loaded, since the battle copies new units from them.
    if (!findObject("enterBattleInfo")) deleteUnusedTemplates();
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
    // Without this check, the same broken bundle would start a new report in every frame until the
    // title screen is loaded.
    if (hasReportedDamage) return;
    if (std::string broken = registry.FindBroken(); !broken.empty()) start(ReportDamage(broken));
}

// Unlike a low memory warning, a pause sets no flag. If memory cannot be freed at this moment, the
// reason is logged and nothing is tried later on its account.
void AssetBundleManager::onPaused(bool paused) {
    log::info("OnApplicationPause {0}", paused ? "True" : "False");
    if (!paused) return;
    if (CanMinimize()) start(MinimizingUsedMemory());
    else if (processingCount > 0 || isSceneLoading())
        log::info("Pending processingCount {0}, asyncOperations {1}", processingCount, isSceneLoading() ? 1 : 0);
    else log::info(minimizing ? "[ABM] Already run optimizing" : "[ABM] Skip optimizing in loading");
}

void AssetBundleManager::CleanUp() {
    handedOut.clear();
    handedOutAt.clear();
    heroPrefabCache.Clear();
    // A LoadAssetBundle task that is waiting for a frame compares its own list with this member
    // and gives up when it continues.
    buildVersion = nullptr;
    // Damaged bundles are closed, otherwise the same damage would be reported again.
    if (std::exchange(hasReportedDamage, false)) registry.UnloadAllBundles();
    if (bgmBundle) log::info("[ABM] Cleanup levelCommon.");
    // After the registry was emptied above, this and the following releases find no entry and only
    // clear the members.
    ReleaseHeld(bgmBundle, Bundle::Taken::Goes);
    if (themeBundle) log::info("[ABM] Cleanup themeBundle.");
    ReleaseHeld(themeBundle, Bundle::Taken::Goes);
    if (themeCommon) log::info("[ABM] Cleanup themeCommon.");
    ReleaseHeld(themeCommon, Bundle::Taken::Goes);
    lastSceneTheme.clear();
    ContentSource::deleteLeftovers(); // mostly templates of heroes, which no screen uses any more
}

REGISTER(AssetBundleManager, Component) {
    FIELDS(handedOut);
    OPERATIONS(OnLowMemory);
}

} // namespace game
