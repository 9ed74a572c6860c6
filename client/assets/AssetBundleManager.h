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

// Downloads, opens and closes bundles, which are archives with parts of the game's content, and loads content from
// them. Each heading below names the source file that contains its functions. Loaders return null for missing content.
class AssetBundleManager : public Service {
public:
    static AssetBundleManager& Instance(); // made by the first call; stays when the scene changes
    static std::string PlatformString() { return "Android"; } // the edition of the bundles that this client uses
    static inline std::string packageFolder; // the folder of the content that was installed with the game

    // ---- Set by client/ui ----

    // Asks the player and returns whether he confirmed. Without `refuse` there is only one button.
    static inline Hook<Task<bool>(std::string text, std::string confirm, std::string refuse)> ask;
    static inline Hook<Object*()> showBusy; // shows a busy sign and returns it; the message "SetDestroy" removes it
    static inline float sceneProgress = 0;  // progress of the loading screen, 0 to 1

    // ---- Web addresses with the player's ID, and the code of the store (AssetBundleManager.cpp) ----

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
    static std::string DownloadedFile(const std::string& fileName); // the path at which a downloaded bundle is stored
    static void RemoveFile(const std::string& file); // also removes a folder of this name; failures are only logged
    // Downloads a picture while a busy sign is shown, and returns null if that fails. The picture lives as long as the
    // caller keeps it. "package:PageDoor/Camp.jpg" names a picture in the game's own content.
    Task<std::shared_ptr<Texture>> GetImageFromURL(std::string url);

    Shared<BuildVersion> buildVersion; // the list of bundles
    bool IsFulldownloadAPK = false; // the installed game contains bundles

    // ---- Checking downloaded bundles (AssetBundleCheck.cpp) ----

    using CheckProgress = std::function<void(int done, int count, int failures)>;
    Task<std::vector<std::string>> CheckWrongDownloadFiles(CheckProgress progressResponse); // returns the broken files
    static void DeleteVersionFiles(const std::vector<std::string>& files); // also deletes the saved bundle list

    // Shows the player that a bundle is damaged, then loads the title screen, which fetches the bundle again if there
    // is a content server. No bundle can be loaded until then.
    Task<> ReportDamage(std::string bundleName);

    // ---- Opening bundles (AssetBundleLoading.cpp) ----

    Task<> Startup(std::function<void(int done, int total)> progress);
    // Opens a bundle and all others that it needs. The caller gives it back with registry.Release. Returns null if a
    // file is missing or damaged, and calls ReportDamage.
    Task<Ref<Bundle>> LoadAssetBundle(std::string bundleName);
    Ref<Bundle> LoadAssetBundleImmediate(const std::string& bundleName);
    static Ref<Texture> GetIcon(const std::string& iconName); // a path such as "icons/gold.png" finds the icon "gold"
    // Loads a large picture from the bundle "commonresources". The bundle is closed at once if bOnce is true, otherwise
    // by ReleaseCommonResourceAssetBundle.
    Ref<Texture> LoadCommonResource(const std::string& resourceName, bool bOnce);
    void ReleaseCommonResourceAssetBundle();
    Ref<Bundle> OpenFile(const std::string& fileName); // a downloaded bundle, otherwise the one in the package

    int ProcessingCount() const { return processingCount; }
    bool IsLoading() const; // true only if a loader runs and a scene loads at the same time
    AssetBundleManager_Bundle registry;

    // ---- Content by kind (AssetBundleContent.cpp) ----

    Task<Ref<SoundClip>> LoadBGM(std::string bgm);
    Task<Ref<Object>> LoadThemePrefab(std::string theme); // the town's scenery for a theme such as "001_Forest"
    static int HeroShadKey(std::string_view prefabName); // the number of a hero's bundle: 45 for "H045300_Harpy"
    Task<Ref<Object>> LoadHero(std::string heroName, bool bNoCache = false);
    Task<> ReadHeroAhead(std::string heroName); // reads a hero over several frames; LoadHero then takes no time
    // Returns one template for each name, null for those that are missing.
    Task<std::vector<Ref<Object>>> LoadHeros(std::vector<std::string> heroNames, bool NoCache = false);
    Task<Ref<Object>> LoadScenarioPrefab(std::string prefabName);
    Task<Ref<Texture>> LoadScenarioTexture(std::string texName);
    Task<Ref<SoundClip>> LoadScenarioSound(std::string soundName);
    Task<std::optional<std::string>> LoadBytesJPG(std::string name);
    Task<> LoadGameDataTableBundle(); // tables can be read until UnloadGameDataTableBundle
    Task<> UnloadGameDataTableBundle();
    Task<Ref<Object>> LoadLocalizationTable(); // valid until UnloadLocalizationTableBundle
    Task<> UnloadLocalizationTableBundle();

    // ---- Scenes (AssetBundleContent.cpp) ----

    // Loads "Theme/Scene", or "Scene" from the last theme. The task ends when the scene is ready, but the scene only
    // begins when the caller calls allow(). Throws an Error if the scene cannot be loaded.
    Task<std::shared_ptr<SceneLoad>> LoadScene(std::string scene);
    bool HoldsPlace() const { return !!themeBundle; } // whether the last scene's bundle is still open

    // ---- Memory (AssetBundleManager.cpp) ----

    Task<> UnloadUnusedAssets(bool immediate);
    Task<> MinimizingUsedMemory();
    bool MINIMIZING() const { return minimizing; }
    void OnLowMemory(); // frees memory as soon as nothing is loading
    // Templates that loaders have returned in the last ten seconds. They stay when memory is freed, because the callers
    // may not have made objects from them yet.
    std::vector<Ref<Object>> handedOut;
    void CleanUp(); // called by the title screen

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
    void ForgetHandedOut(); // removes templates that have been in `handedOut` for more than ten seconds

    int processingCount = 0; // 0 or 1, since loaders run one after the other
    bool minimizing = false;
    bool bPendingLowMemoryWarning = false;
    bool hasReportedDamage = false; // true from ReportDamage until the title screen is loaded
    std::set<std::string> damagedPackagedBundles; // keys of damaged bundles in the package, which have to be downloaded
    int pendingUnloadUnusedAssetsCount = 0;
    std::vector<double> handedOutAt;
    std::string lastSceneTheme;
    Ref<Bundle> bgmBundle, themeCommon, themeBundle, commonResourceAssetBundle, gameDataTableBundle, localAssetBundle;
    Cache<Ref<Object>> heroPrefabCache{10};
};

} // namespace game
