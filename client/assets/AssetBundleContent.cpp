#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Texture.h"
#include "engine/sound/SoundClip.h"

namespace game {

// ---- Loading one asset and releasing its bundle ----

static Ref<Object> prefabIn(const Ref<Bundle>& bundle, const std::string& name) {
    Ref<Template> found = bundle ? bundle->load<Template>(name) : nullptr;
    return found ? &found->root : nullptr;
}

template <class T>
static Ref<T> takeFrom(const Ref<Bundle>& bundle, const std::string& name) {
    if (!bundle) return nullptr;
    Ref<T> asset = bundle->load<T>(name);
    if (asset) log::info("Loaded! {0}", name);
    else log::warning("Failed to load {0} from {1}", name, bundle->name());
    AssetBundleManager_Bundle::Instance().Release(bundle, Bundle::Taken::Stays);
    return asset;
}

static Ref<Object> takePrefabFrom(const Ref<Bundle>& bundle, const std::string& name) {
    Ref<Template> found = takeFrom<Template>(bundle, name);
    return found ? &found->root : nullptr;
}

// Returns "Road" for "story/Road", and a name without the separator as it is.
static std::string secondPart(const std::string& name, char separator) {
    auto parts = split(name, separator);
    return parts.size() > 1 ? parts[1] : name;
}

// Waits until the previous loader has ended, so that loaders run one after the other. The caller sets processingCount
// back to 0 at its end.
Task<> AssetBundleManager::TakeSlot() {
    co_await until([this] { return processingCount == 0; });
    processingCount = 1;
}

// ---- Music and backgrounds ----

Task<Ref<SoundClip>> AssetBundleManager::LoadBGM(std::string bgm) {
    if (!bgmBundle) {
        bgmBundle = co_await LoadAssetBundle("bgm");
        co_await UnloadUnusedAssets(false);
    }
    if (!bgmBundle) co_return nullptr;
    co_return bgmBundle->load<SoundClip>(bgm);
}

Task<Ref<Object>> AssetBundleManager::LoadThemePrefab(std::string theme) {
    const auto campOf = [](const std::string& folder) { return secondPart(folder, '_') + "Stage01"; };
    // A theme without a camp gets the camp of the forest.
    if (registry.BundleOfTemplate(campOf(theme)).empty()) theme = "001_Forest";
    const Ref<Object> prefab = HandOut(takePrefabFrom(co_await LoadAssetBundle(theme + "_common"), campOf(theme)));
    co_await UnloadUnusedAssets(false);
    co_return prefab;
}

// ---- Heroes ----

int AssetBundleManager::HeroShadKey(std::string_view prefabName) {
    std::string number = replaced(replaced(prefabName, "H", " "), "C", " ");
    number = number.substr(0, number.find('_'));
    auto read = tryInt64(number);
    return read ? static_cast<int>(*read / 1000) : -1;
}

static std::string heroBundle(const std::string& heroName) {
    return "heroes" + std::to_string(AssetBundleManager::HeroShadKey(heroName));
}

Task<Ref<Object>> AssetBundleManager::LoadHero(std::string heroName, bool bNoCache) {
    log::info("LoadHero: {0} = {1}", heroName, HeroShadKey(heroName));
    if (heroPrefabCache.IsCached(heroName)) {
        log::info("Cached.");
        co_return HandOut(heroPrefabCache.GetCache(heroName));
    }
    const Ref<Object> prefab = HandOut(takePrefabFrom(LoadAssetBundleImmediate(heroBundle(heroName)), heroName));
    if (!prefab) {
        log::error("Failed to load hero {0}", heroName);
        co_return nullptr;
    }
    if (!bNoCache) heroPrefabCache.SetCache(heroName, prefab, 1);
    start(UnloadUnusedAssets(false)); // not awaited: the caller gets the hero at once
    co_return prefab;
}

Task<> AssetBundleManager::ReadHeroAhead(std::string heroName) {
    if (heroPrefabCache.IsCached(heroName) || Graphics::mode() == Graphics::Mode::None) co_return;
    co_await nextFrame(); // the present frame may be busy with building a screen
    Ref<Bundle> bundle = LoadAssetBundleImmediate(heroBundle(heroName));
    const Guard closed([&] { ReleaseHeld(bundle, Bundle::Taken::Stays); });
    co_await readAhead(heroName);
}

Task<std::vector<Ref<Object>>> AssetBundleManager::LoadHeros(std::vector<std::string> heroNames, bool NoCache) {
    log::info("LoadHeros: {0}", joined(heroNames, ","));
    co_await TakeSlot();
    OrderedMap<std::string, Ref<Object>> found;
    {
        Guard done([this] { processingCount = 0; });
        std::vector<std::string> byBundle = heroNames;
        std::stable_sort(byBundle.begin(), byBundle.end(),
                         [](auto& a, auto& b) { return HeroShadKey(a) < HeroShadKey(b); });
        std::string opened; // the last bundle that was tried, even if it could not be opened
        Ref<Bundle> bundle;
        Guard closed([&] { ReleaseHeld(bundle, Bundle::Taken::Stays); });
        for (auto& name : byBundle) {
            if (found.contains(name)) continue;
            Ref<Object> prefab = heroPrefabCache.GetCache(name);
            if (!heroPrefabCache.IsCached(name) && buildVersion) {
                if (opened != heroBundle(name)) {
                    ReleaseHeld(bundle, Bundle::Taken::Stays);
                    co_await UnloadUnusedAssets(false);
                    opened = heroBundle(name);
                    bundle = LoadAssetBundleImmediate(opened);
                    co_await nextFrame();
                }
                prefab = prefabIn(bundle, name);
                if (bundle && !NoCache) heroPrefabCache.SetCache(name, prefab, 1);
            }
            if (!prefab) log::error("Failed to load heroPrefab: {0}", name);
            found.set(name, HandOut(prefab));
        }
        ReleaseHeld(bundle, Bundle::Taken::Stays);
        co_await UnloadUnusedAssets(true);
    }
    std::vector<Ref<Object>> prefabs;
    for (auto& name : heroNames) prefabs.push_back(found.at(name));
    co_return prefabs;
}

// ---- Stories and shops ----

Task<Ref<Object>> AssetBundleManager::LoadScenarioPrefab(std::string prefabName) {
    log::info("LoadScenarioPrefab: {0}", prefabName);
    const Ref<Object> prefab = HandOut(takePrefabFrom(co_await LoadAssetBundle("scenarioprefabs"), prefabName));
    co_await UnloadUnusedAssets(false);
    co_return prefab;
}

Task<Ref<Texture>> AssetBundleManager::LoadScenarioTexture(std::string texName) {
    log::info("LoadScenarioTexture: {0}", texName);
    co_await TakeSlot();
    Guard done([this] { processingCount = 0; });
    co_return takeFrom<Texture>(co_await LoadAssetBundle("scenarioresources"), secondPart(texName, '/'));
}

Task<Ref<SoundClip>> AssetBundleManager::LoadScenarioSound(std::string soundName) {
    log::info("LoadScenarioSound: {0}", soundName);
    if (soundName.empty()) co_return nullptr;
    co_await TakeSlot();
    Guard done([this] { processingCount = 0; });
    co_return takeFrom<SoundClip>(co_await LoadAssetBundle("scenarioresources"), secondPart(soundName, '/'));
}

Task<std::optional<std::string>> AssetBundleManager::LoadBytesJPG(std::string name) {
    log::info("LoadBytesJPG: {0}", name);
    co_await TakeSlot();
    Guard done([this] { processingCount = 0; });
    Ref<Bundle> bundle = co_await LoadAssetBundle("bytesjpg");
    if (!bundle) co_return std::nullopt;
    std::optional<std::string> bytes = bundle->read("pictures/offers/" + secondPart(name, '/'));
    if (!bytes) log::warning("Failed to load {0} from {1}", name, bundle->name());
    AssetBundleManager_Bundle::Instance().Release(bundle, Bundle::Taken::Stays);
    co_return bytes;
}

// ---- Tables and texts ----

Task<> AssetBundleManager::LoadGameDataTableBundle() {
    gameDataTableBundle = co_await LoadAssetBundle("table");
    log::info("Loaded table bundle done.");
    co_await nextFrame();
}
Task<> AssetBundleManager::UnloadGameDataTableBundle() {
    ReleaseHeld(gameDataTableBundle, Bundle::Taken::Goes);
    co_await UnloadUnusedAssets(false);
}

Task<Ref<Object>> AssetBundleManager::LoadLocalizationTable() {
    if (!localAssetBundle) localAssetBundle = co_await LoadAssetBundle("localization");
    if (!localAssetBundle) log::error("Failed to load Table bundle");
    log::info("LoadLocalizationTable Done.");
    co_return prefabIn(localAssetBundle, "LocalizationTable");
}
Task<> AssetBundleManager::UnloadLocalizationTableBundle() {
    ReleaseHeld(localAssetBundle, Bundle::Taken::Goes);
    co_await UnloadUnusedAssets(false);
}

// ---- Scenes ----

// Returns the name of a scene's bundle, usually that of the scene's folder. Scenes with "story" in their names have a
// bundle of their own, such as "001_Forest_story".
static std::string themeOf(const std::string& path) {
    std::string theme = path.substr(0, path.find('/')), scene = lower(path.substr(path.rfind('/') + 1));
    bool isStory = lower(theme).find("story") != theme.npos || lower(theme) == "prologue";
    return scene.find("story") != scene.npos && !isStory ? theme + "_story" : theme;
}

Task<std::shared_ptr<SceneLoad>> AssetBundleManager::LoadScene(std::string scene) {
    if (scene.find('/') == scene.npos && !lastSceneTheme.empty()) scene = lastSceneTheme + "/" + scene;
    log::info("loadScene: {0}", scene);
    const std::string theme = themeOf(scene);
    float& progress = sceneProgress;
    if (buildVersion) {
        if (theme != lastSceneTheme) {
            ReleaseHeld(themeBundle, Bundle::Taken::Goes);
            ReleaseHeld(themeCommon, Bundle::Taken::Goes);
            heroPrefabCache.Clear();
            progress += 0.2f;
        }
        co_await UnloadUnusedAssets(true);
        if (!themeBundle) themeBundle = co_await LoadAssetBundle(theme);
        if (!themeBundle) throw Error("The theme " + theme + " cannot be opened");
        lastSceneTheme = theme;
        progress += 0.2f;
    }
    auto load = loadScene(scene.substr(scene.rfind('/') + 1), SceneStart::Held);
    const float rate = std::max(1 - progress, 0.01f);
    while (!load->isReady()) {
        progress += load->progress() / rate; // may exceed 1; the loading screen limits it
        co_await nextFrame();
    }
    if (load->hasFailed()) {
        log::error("Level is not register to build settings : {0}", scene);
        throw Error(load->error());
    }
    progress = 1;
    co_return load;
}

} // namespace game
