#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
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

// Downloads, opens and closes the bundles with the game's content, and loads content from them by kind. Each heading
// below has a source of its own. What is missing is null.
class AssetBundleManager : public Service {
public:
    static AssetBundleManager& Instance(); // outlives scenes
    static std::string PlatformString() { return "Android"; } // the edition of the content that this client plays
    static inline std::string packageFolder;                   // holds the application's own files

    // ---- Set by the common UI ----

    // Asks the player and reports whether he confirmed. Without `refuse` there is one button only.
    static inline Hook<Task<bool>(std::string text, std::string confirm, std::string refuse)> ask;
    static inline Hook<Object*()> showBusy; // shows a busy sign, which ends with the message "SetDestroy"
    static inline float sceneProgress = 0;  // of the scene that is loading, 0 to 1

    // ---- Addresses that name the player; ServerInfo has the others (AssetBundleManager.cpp) ----

    static std::string csUrl();
    static std::string couponUrl();
    static std::string storeCd();

    // ---- Downloading (AssetBundleDownload.cpp) ----

    // Fetches the list of bundles. The content servers are asked in turn until one answers. If the settings name no
    // content server, the list of the package is used.
    Task<> GetBuildVersion();
    using UpdateProgress = std::function<void(float progress, bool bigDownload)>;
    using DownloadInfo = std::function<void(int index, int count, int64_t bytes, int64_t size)>;
    Task<bool> CheckAndDownloadBundles(UpdateProgress onUpdateProgress, DownloadInfo onDownloadInfo);
    static std::optional<std::string> ReadAllBytesFromAPK(const std::string& path);
    static std::string DownloadedFile(const std::string& fileName); // in a folder that holds downloaded bundles only
    static void RemoveFile(const std::string& file); // or the folder in its place; a failure is only logged
    // Downloads a picture behind a busy sign and does not cache it. The caller keeps the result while it is shown.
    // "package:PageDoor/Camp.jpg" is a picture of the game itself.
    Task<std::shared_ptr<Texture>> GetImageFromURL(std::string url);

    Shared<BuildVersion> buildVersion; // the list of bundles
    bool IsFulldownloadAPK = false; // the package holds bundles of its own

    // ---- Checking downloaded bundles (AssetBundleCheck.cpp) ----

    using CheckProgress = std::function<void(int done, int count, int failures)>;
    Task<std::vector<std::string>> CheckWrongDownloadFiles(CheckProgress progressResponse); // returns the broken files
    static void DeleteVersionFiles(const std::vector<std::string>& files); // with the list of downloaded bundles

    // Tells the player that a bundle is damaged, then loads the title, which fetches the bundle again if there is a
    // content server. Until then no bundle can be loaded.
    Task<> ReportDamage(std::string bundleName);

    // ---- Opening bundles (AssetBundleLoading.cpp) ----

    Task<> Startup(std::function<void(int done, int total)> progress);
    // Opens a bundle and those that it needs. The caller returns it with registry.Release. If one of them is damaged,
    // ReportDamage is called and the result is null.
    Task<Ref<Bundle>> LoadAssetBundle(std::string bundleName);
    Ref<Bundle> LoadAssetBundleImmediate(const std::string& bundleName);
    static Ref<Texture> GetIcon(const std::string& iconName); // a name or a path
    // From the bundle of large pictures. If bOnce is false, it stays open for more calls until it is released.
    Ref<Texture> LoadCommonResource(const std::string& resourceName, bool bOnce);
    void ReleaseCommonResourceAssetBundle();
    Ref<Bundle> OpenFile(const std::string& fileName); // a downloaded one, otherwise a packaged one

    int ProcessingCount() const { return processingCount; }
    bool IsLoading() const; // a loader runs while a scene loads
    AssetBundleManager_Bundle registry;

    // ---- Content by kind (AssetBundleContent.cpp) ----

    Task<Ref<SoundClip>> LoadBGM(std::string bgm);
    Task<Ref<Object>> LoadThemePrefab(std::string theme); // "001_Forest"
    static int HeroShadKey(std::string_view prefabName); // "H045300_Harpy": 45
    Task<Ref<Object>> LoadHero(std::string heroName, bool bNoCache = false);
    Task<> ReadHeroAhead(std::string heroName); // over several frames, for screens; LoadHero then finds it at once
    Task<std::vector<Ref<Object>>> LoadHeros(std::vector<std::string> heroNames,
                                             bool NoCache = false); // one for each name
    Task<Ref<Object>> LoadScenarioPrefab(std::string prefabName);
    Task<Ref<Texture>> LoadScenarioTexture(std::string texName);
    Task<Ref<SoundClip>> LoadScenarioSound(std::string soundName);
    Task<std::optional<std::string>> LoadBytesJPG(std::string name);
    Task<> LoadGameDataTableBundle(); // GameDataTable finds its tables until the bundle is unloaded
    Task<> UnloadGameDataTableBundle();
    Task<Ref<Object>> LoadLocalizationTable(); // valid until the bundle is unloaded
    Task<> UnloadLocalizationTableBundle();

    // ---- Scenes (AssetBundleContent.cpp) ----

    // "Theme/Scene", or a scene of the last theme. Ends when the scene is ready; the caller lets it in with allow().
    Task<std::shared_ptr<SceneLoad>> LoadScene(std::string scene);
    bool HoldsPlace() const { return !!themeBundle; } // LoadScene takes it away

    // ---- Memory (AssetBundleManager.cpp) ----

    Task<> UnloadUnusedAssets(bool immediate); // otherwise only every tenth request is carried out
    Task<> MinimizingUsedMemory();
    bool MINIMIZING() const { return minimizing; }
    void OnLowMemory(); // memory is trimmed as soon as nothing loads
    // What loaders have returned in the last seconds. It stays when memory is trimmed: a screen that still prepares it
    // has no object yet that refers to it.
    std::vector<Ref<Object>> handedOut;
    void CleanUp(); // returns to the state at the start of the game

    void onPaused(bool paused) override;
    void onLateFrame() override;
    void onDestroyed() override { registry.UnloadAllBundles(); }

private:
    enum class Opened { Now, Before, Unlisted, Failed };
    Opened OpenListed(const std::string& key, const char* caller);
    std::vector<std::string> WithDependencies(const std::string& key) const;
    void ForgetDamagedFile(const std::string& key);
    void ReleaseHeld(Ref<Bundle>& bundle, Bundle::Taken taken);
    Task<> TakeSlot();
    bool CanMinimize() const;
    Ref<Object> HandOut(Ref<Object> prefab);
    void ForgetHandedOut(); // what was handed out a while ago

    int processingCount = 0; // 1 while one of the loaders runs that share bundles
    bool minimizing = false;
    bool bPendingLowMemoryWarning = false;
    bool hasReportedDamage = false; // until the title is loaded
    std::set<std::string> damagedPackagedBundles; // by key; they are downloaded although the package has them
    int pendingUnloadUnusedAssetsCount = 0;
    std::vector<double> handedOutAt; // the real time of each
    std::string lastSceneTheme;
    Ref<Bundle> bgmBundle, themeCommon, themeBundle, commonResourceAssetBundle, gameDataTableBundle, localAssetBundle;
    Cache<Ref<Object>> heroPrefabCache{10};
};

} // namespace game
