/*
 * Turns the name of a panel into an object in the scene: Describe works out its settings and
 * bundle, LoadPrefab gets the template, and Load copies it. The results stay in loadInfosMap, so
 * later requests get the same instance. Bundles opened for panels are counted in assetBundlePool;
 * a panel notes its bundle in openedFrom and gives that reference back when it is released.
 * UnloadAll releases the panels first and then the bundles that remain.
 */
#include "client/assets/PrefabLoadManager.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"

namespace game {

std::string PrefabLoadManager::LoadInfo::ASSETNAME() const { return split(replaced(assetName, "\\", "/"), '/').back(); }

PrefabLoadManager::LoadInfo* PrefabLoadManager::Find(const std::string& name) {
    auto at = loadInfosMap.find(name);
    return at == loadInfosMap.end() ? nullptr : &at->second;
}

PrefabLoadManager::LoadInfo* PrefabLoadManager::FindOrAdd(const std::string& name) {
    if (LoadInfo* known = Find(name)) return known;
    auto info = Describe(name);
    // Names that are not panels are not stored, so they are examined again at the next request.
    // Pointers to entries stay valid while others are added, because unordered_map does not move
    // its elements.
    return info ? &loadInfosMap.emplace(name, std::move(*info)).first->second : nullptr;
}

// Recognises panels by their folder if no bundles are open, as in tests. With open bundles, returns false.
static bool isLoosePanel(const std::string& name) {
    if (AssetBundleManager_Bundle::Instance().IsLoad()) return false;
    Asset* found = findAsset(Template::kind, name);
    return found && (found->name().starts_with("screens/") || found->name().starts_with("preui/"));
}

std::optional<PrefabLoadManager::LoadInfo> PrefabLoadManager::Describe(const std::string& name) const {
    LoadInfo info;
    info.assetName = name;
    auto listed = std::find_if(loadInfos.begin(), loadInfos.end(), [&](auto& one) { return one.ASSETNAME() == name; });
    const bool isListed = listed != loadInfos.end();
    if (isListed) info = *listed;
    const std::string bundle = AssetBundleManager_Bundle::Instance().BundleOfTemplate(name);
    // A template outside the list counts as a panel only if its bundle is "preui" or begins with
    // "ui", or if it is a loose panel. Other templates are refused here, although a bundle
    // contains them.
    if (!isListed && bundle != "preui" && !bundle.starts_with("ui") && !isLoosePanel(name)) return std::nullopt;
    if (bundle == "preui") info.bPreloading = true;
    // The bundle that really contains the template overrides the listed one: "uilobby" gives
    // "lobby". If no bundle contains it, the listed value stays.
    if (bundle.starts_with("ui")) info.assetBundle = bundle.substr(2);
    return info;
}

// ---- Panels ----

bool PrefabLoadManager::Exists(const std::string& name) const {
    const auto info = Describe(name);
    return info && (info->bFindInScene || !AssetBundleManager_Bundle::Instance().BundleOfTemplate(name).empty() ||
                    isLoosePanel(name));
}

Object* PrefabLoadManager::GetAsset(const std::string& name) {
    LoadInfo* info = FindOrAdd(name);
    return info ? Load(*info) : nullptr;
}
Object* PrefabLoadManager::GetPrefab(const std::string& name) {
    LoadInfo* info = FindOrAdd(name);
    if (!info) return nullptr;
    // This also adds the panel to the scene, unless bOnlyPrefab is set. If the panel was found in
    // the scene, no template is loaded for it, and the result can be null.
    Load(*info);
    return info->prefab.get();
}

Task<> PrefabLoadManager::LoadAhead(std::string name) {
    const auto info = Describe(name);
    const bool isLoaded = Find(name) && Find(name)->prefab, isSeen = Graphics::mode() != Graphics::Mode::None;
    if (!info || isLoaded || !isSeen || info->bFindInScene || isLoosePanel(name)) co_return;
    const std::string from = info->bPreloading ? "preui" : "ui" + info->assetBundle;
    if (!GetAssetBundle(from)) co_return;
    // The reference taken above keeps the bundle open during the wait, and the guard returns it on
    // every way out. If LoadPrefab takes a reference for the panel, the count goes from 1 to 2 and
    // then back to 1, so the bundle stays open.
    const Guard release(
        [panels = Ref(*this), from] { with(panels, [&](auto& pool) { pool.ReleaseAssetBundle(from); }); });
    co_await readAhead(info->ASSETNAME());
    // The entry is looked up only after the wait, since UnloadAll may have cleared the map in the
    // meantime.
    if (LoadInfo* known = FindOrAdd(name)) LoadPrefab(*known);
}

Object* PrefabLoadManager::Load(LoadInfo& info) {
    // A panel that was destroyed with its scene reads as null here, so a new copy is made from the
    // template.
    if (info.inst) return info.inst.get();
    if (info.bFindInScene)
        if (Object* place = info.bUnderUICamera ? UtilFunctions::GetUIRoot() : findObject("WorldObject"))
            if (Object* there = UtilFunctions::FindChild(place, info.ASSETNAME())) {
                // Tells Release that this object was not cloned here and must not be destroyed. If
                // the scene lacks the panel, the code goes on to load it.
                info.bFoundInScene = true;
                info.inst = there;
                return there;
            }
    LoadPrefab(info);
    if (!info.prefab) {
        log::error("[PrefabLoadManager] Fail to load asset : UI{0}.{1}", info.assetBundle, info.ASSETNAME());
        return nullptr;
    }
    // inst stays null, so Release does not touch the copies that callers make.
    if (info.bOnlyPrefab) return info.prefab.get();
    Object* parent = info.bUnderUICamera ? UtilFunctions::GetUIRoot() : nullptr;
    if (parent)
        if (Camera* camera = parent->below<Camera>()) parent = &camera->object();
    Object& panel = parent ? clone(*info.prefab, *parent) : clone(*info.prefab);
    if (parent) panel.setLayerBelow(parent->layer()); // otherwise the camera would not find touches on the panel
    panel.setName(info.prefab->name());
    info.inst = panel;
    info.bFoundInScene = false;
    return &panel;
}

void PrefabLoadManager::LoadPrefab(LoadInfo& info) {
    if (info.prefab) return;
    const std::string name = info.ASSETNAME();
    // The common bundles are tried first, since they are open already. A template found there
    // leaves openedFrom empty, and Release has no bundle to return.
    Ref<Template> found = AssetBundleManager_Bundle::Instance().LoadFromCommonAssetBundle<Template>(name);
    if (found) log::info("[PrefabLoadManager.LoadPrefab] Loaded from common asset bundle : {0}", name);
    if (!found && isLoosePanel(name)) {
        info.prefab = loadTemplate(name);
        return;
    }
    if (!found) {
        const std::string from = info.bPreloading ? "preui" : "ui" + info.assetBundle;
        Ref<Bundle> bundle = GetAssetBundle(from);
        if (!bundle) return log::info("[PrefabLoadManager.LoadPrefab] Fail to load asset bundle for {0}", name);
        found = bundle->load<Template>(name);
        log::info("[PrefabLoadManager.LoadPrefab] {0} prefab : {1}", found ? "Loaded" : "Fail to load", name);
        // Only a successful load hands the reference to the panel. Otherwise it is returned at
        // once, since no later Release would know of it.
        if (found) info.openedFrom = from;
        else ReleaseAssetBundle(from);
    }
    if (found) info.prefab = found->root;
}

void PrefabLoadManager::Release(const std::string& name) {
    if (LoadInfo* info = Find(name)) Release(*info, false);
}

void PrefabLoadManager::Release(LoadInfo& info, bool Force) {
    if (info.bFoundInScene) { // the panel belongs to the scene, which deletes it
        if (Force) info.inst = nullptr;
        if (Force) info.bFoundInScene = false;
        return;
    }
    with(info.inst, [](Object& panel) { panel.destroy(); });
    info.inst = nullptr;
    // An ordinary release keeps the template and the bundle of such a panel, so the next request
    // only has to clone it.
    if (info.bPreloading && !Force) return;
    info.prefab = nullptr;
    // The template is dropped before its bundle, because closing the bundle destroys the assets
    // loaded from it. The exchange empties openedFrom, so a second Release cannot return the same
    // reference again.
    if (!info.openedFrom.empty()) ReleaseAssetBundle(std::exchange(info.openedFrom, ""));
}

bool PrefabLoadManager::IsInstantiate(const std::string& name) {
    // Panels with bFindInScene count as instantiated, since the scene may contain them.
    LoadInfo* info = Find(name);
    return info && (info->inst || info->bFindInScene);
}
bool PrefabLoadManager::IsActive(const std::string& name) {
    LoadInfo* info = Find(name);
    return info && info->inst && info->inst->isShown();
}

void PrefabLoadManager::UnloadAll() {
    for (auto& [name, info] : loadInfosMap) Release(info, true);
    loadInfosMap.clear();
    // The pool takes a bundle from the bundle manager once, however high its own count is, so one
    // release for each entry is enough.
    for (auto& [name, pooled] : assetBundlePool)
        AssetBundleManager_Bundle::Instance().Release(pooled.bundle, Bundle::Taken::Goes);
    assetBundlePool.clear();
}

// No panel notes these references, so releasing panels does not close the two bundles.
void PrefabLoadManager::LoadPreloadings() {
    GetAssetBundle("atlas");
    GetAssetBundle("preui");
}

// ---- Bundles of panels ----

Ref<Bundle> PrefabLoadManager::GetAssetBundle(const std::string& name) {
    if (Pooled* pooled = assetBundlePool.find(name)) {
        pooled->count++;
        return pooled->bundle;
    }
    Ref<Bundle> bundle = AssetBundleManager::Instance().LoadAssetBundleImmediate(name);
    if (bundle) assetBundlePool.add(name, {bundle});
    else log::error("[PrefabLoadManager] Fail to load bundle : {0}", name);
    return bundle;
}

void PrefabLoadManager::ReleaseAssetBundle(const std::string& name) {
    Pooled* pooled = assetBundlePool.find(name);
    // With two panels from "uilobby", the first return lowers the count from 2 to 1 and stops
    // here; the second reaches 0 and closes the bundle.
    if (!pooled || --pooled->count > 0) return;
    // Copied first, because removing the entry destroys what pooled points to.
    Ref<Bundle> bundle = pooled->bundle;
    assetBundlePool.remove(name);
    AssetBundleManager_Bundle::Instance().Release(bundle, Bundle::Taken::Goes);
    log::info("[ReleaseAssetBundle] Unload {0}", name);
}

// ---- For reports of problems ----

void PrefabLoadManager::DumpLoadedPrefabs() const {
    for (auto& [name, info] : loadInfosMap)
        if (info.prefab) log::info("{0} - Inst{1}", info.assetName, info.inst ? "true" : "false");
}
void PrefabLoadManager::DumpAssetBundles() const {
    for (auto& [name, pooled] : assetBundlePool) log::info("{0}", name);
}

// The fields left out hold the state of the running game and are filled in by Load and LoadPrefab.
RECORD(PrefabLoadManager::LoadInfo) {
    FIELDS(assetName, assetBundle, bUnderUICamera, bPreloading, bOnlyPrefab, bFindInScene);
}
REGISTER(PrefabLoadManager, Component) { FIELDS(loadInfos); }

} // namespace game
