#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/assets/AssetBundleManager_Bundle.h"
#include "client/assets/Cache.h"
#include "engine/core/Task.h"

namespace engine {
class SceneLoad;
class SoundClip;
class Texture;
} // namespace engine

namespace game {

struct BuildAssetBundleInfo;
struct BuildVersion;

// Everything that the game is made of comes through here: downloaded from content servers or packaged with the
// application, opened, and handed out by kind. One source for each heading. A missing thing is none.
class AssetBundleManager : public Service {
public:
    static AssetBundleManager& Instance(); // outlives scenes
    static std::string PlatformString() { return "Android"; } // the edition of the content that this client plays
    static inline std::string packageFolder;                   // where the application's own files lie

    // ---- What the common boxes answer ----

    // Asks the player and reports whether he confirmed. Without `refuse` there is one button only.
    static inline Hook<Task<bool>(std::string text, std::string confirm, std::string refuse)> ask;
    static inline Hook<Object*()> showBusy; // a busy sign; it goes when it is sent "SetDestroy"
    static inline float sceneProgress = 0;  // how far the loading of a scene has come, 0 to 1

    // ---- Addresses with the player in them; ServerInfo knows the others (AssetBundleManager.cpp) ----

    static std::string csUrl();
    static std::string couponUrl();
    static std::string storeCd();

    // ---- Downloading (AssetBundleDownload.cpp) ----

    // Fetches the list of bundles, from one content server after the other until one answers. Without any server in
    // the settings it is the packaged one.
    Task<> GetBuildVersion();
    using UpdateProgress = std::function<void(float progress, bool bigDownload)>;
    using DownloadInfo = std::function<void(int index, int count, int64_t bytes, int64_t size)>;
    Task<bool> CheckAndDownloadBundles(UpdateProgress onUpdateProgress, DownloadInfo onDownloadInfo);
    static std::optional<std::string> ReadAllBytesFromAPK(const std::string& path);
    // A picture of the day, fetched anew each time while the player sees that something runs. Keep what you get for as
    // long as it is shown; none when it is no picture.
    Task<std::shared_ptr<Texture>> GetImageFromURL(std::string url);

    Shared<BuildVersion> buildVersion; // what the content server offers
    bool IsFulldownloadAPK = false; // the application brought its own bundles

    // ---- Opening bundles (AssetBundleLoading.cpp) ----

    Task<> Startup(std::function<void(int done, int total)> progress);
    // With all that it needs. Give it back to the registry. One that cannot be opened is deleted after a word to the
    // player, and the title screen fetches it again.
    Task<Ref<Bundle>> LoadAssetBundle(std::string bundleName);
    Ref<Bundle> LoadAssetBundleImmediate(const std::string& bundleName);
    static Ref<Texture> GetIcon(const std::string& iconName); // a name or a path
    // From the bundle of large pictures. Ask for several with bOnce false and give it back afterwards.
    Ref<Texture> LoadCommonResource(const std::string& resourceName, bool bOnce);
    void ReleaseCommonResourceAssetBundle();
    Ref<Bundle> OpenFile(const std::string& fileName); // a downloaded one, or a packaged one

    int ProcessingCount() const { return processingCount; }
    bool IsLoading() const; // a loader runs while a scene loads
    AssetBundleManager_Bundle registry;

    // ---- Things by kind (AssetBundleContent.cpp) ----

    Task<Ref<SoundClip>> LoadBGM(std::string bgm);
    Task<Ref<Object>> LoadThemePrefab(std::string theme); // "001_GoblinForest"
    static int HeroShadKey(std::string_view prefabName); // "H045300_Harpy": 45
    Task<Ref<Object>> LoadHero(std::string heroName, bool bNoCache = false);
    Task<std::vector<Ref<Object>>> LoadHeros(std::vector<std::string> heroNames,
                                             bool NoCache = false); // in their order
    Task<Ref<Object>> LoadScenarioPrefab(std::string prefabName);
    Task<Ref<Texture>> LoadScenarioTexture(std::string texName);
    Task<Ref<SoundClip>> LoadScenarioSound(std::string soundName);
    Task<std::optional<std::string>> LoadBytesJPG(std::string name);
    Task<> LoadGameDataTableBundle(); // while it is held, GameDataTable finds its tables
    Task<> UnloadGameDataTableBundle();
    Task<Ref<Object>> LoadLocalizationTable();

    // ---- Scenes (AssetBundleContent.cpp) ----

    // "Theme/Scene", or a scene of the last theme. Ends when the scene is ready; allow() lets it in.
    Task<std::shared_ptr<SceneLoad>> LoadScene(std::string scene);

    // ---- Memory (AssetBundleManager.cpp) ----

    Task<> UnloadUnusedAssets(bool immediate); // of ten requests that can wait, one counts
    Task<> MinimizingUsedMemory();
    void OnLowMemory(); // acts as soon as nothing loads
    void CleanUp(); // as at the start of the game

    void onPaused(bool paused) override;
    void onLateFrame() override;

private:
    enum class Opened { Now, Before, Unlisted, Failed };
    Opened OpenListed(const std::string& key);
    std::vector<std::string> WithDependencies(const std::string& key) const;
    Task<> AskAndReturnToTitle(std::string key);
    void ReleaseHeld(Ref<Bundle>& bundle, Bundle::Taken taken);
    Task<> TakeSlot();
    bool CanMinimize() const;

    int processingCount = 0; // 1 while one of the loaders runs that go one after the other
    bool minimizing = false;
    bool bPendingLowMemoryWarning = false;
    int pendingUnloadUnusedAssetsCount = 0;
    std::string lastSceneTheme;
    Ref<Bundle> bgmBundle, themeCommon, themeBundle, commonResourceAssetBundle, gameDataTableBundle;
    Cache<Ref<Object>> heroPrefabCache{10};
};

} // namespace game
