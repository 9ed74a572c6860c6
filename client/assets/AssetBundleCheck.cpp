// The part of AssetBundleManager that finds damaged bundles and has them replaced.
#include "client/assets/AssetBundleManager.h"
#include "client/model/UserDataManager.h"
#include "client/settings/BuildVersion.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- Checking all downloaded bundles ----

static void writeClientLog(const std::string& problems) {
    if (UserDataManager::Instance) user().WriteLog(problems, "WRONG_DOWNLOAD_FILES");
}

// Returns what is wrong with a stored bundle as a line for the log, or an empty text.
static std::string faultOf(const BuildAssetBundleInfo& bundle, const std::string& file) {
    std::string digest;
    if (!BuildAssetBundleInfo::GetFileMD5(file, digest))
        return format("MD5 creation failed : {0}\n", bundle.bundleName);
    if (digest == lower(bundle.md5_str)) return {};
    return format("MD5 does not match : {0} src:{1} disk:{2} file size on disk : {3}\n", bundle.bundleName,
                  bundle.md5_str, digest, Files::read(file).size());
}

Task<std::vector<std::string>> AssetBundleManager::CheckWrongDownloadFiles(CheckProgress progressResponse) {
    std::vector<std::string> wrong;
    if (!buildVersion) {
        writeClientLog("Not found BuildVersion file");
        co_return wrong;
    }
    std::string problems;
    int done = 0, failures = 0;
    const auto list = buildVersion;
    for (auto& bundle : list->bundles) {
        progressResponse(++done, static_cast<int>(list->bundles.size()), failures);
        if (bundle->md5_str.empty()) {
            writeClientLog(problems + "Bundle version info has not md5_str!\nDATA: " + toJson(*list) + "\n");
            co_return wrong;
        }
        const std::string file = DownloadedFile(bundle->FileName());
        const bool exists = Files::exists(file);
        const std::string problem = exists ? faultOf(*bundle, file) : format("File does not exist {0}\n", file);
        if (exists && !problem.empty()) wrong.push_back(file);
        if (!problem.empty()) failures++;
        problems += problem;
        co_await nextFrame();
    }
    if (failures > 0) writeClientLog(problems);
    co_return wrong;
}

void AssetBundleManager::DeleteVersionFiles(const std::vector<std::string>& files) {
    RemoveFile(Files::dataFolder() + "/build.version.json");
    for (auto& file : files) RemoveFile(file);
}

// ---- A damaged bundle ----

// Deletes the file if the damaged bundle was downloaded, so that the title screen downloads it again or uses the bundle
// of the package. If the package itself is damaged, remembers the bundle, so that the title screen downloads it.
void AssetBundleManager::ForgetDamagedFile(const std::string& key) {
    auto info = buildVersion ? buildVersion->FindBundleInfo(key) : nullptr;
    const std::string file = DownloadedFile(info ? info->FileName() : key + ".bundle");
    if (Files::exists(file)) {
        RemoveFile(file + ".version");
        RemoveFile(file);
    } else damagedPackagedBundles.insert(lower(key));
}

Task<> AssetBundleManager::ReportDamage(std::string bundleName) {
    if (std::exchange(hasReportedDamage, true)) co_return;
    std::string key = bundleName;
    if (!lower(key).ends_with(lower("_" + PlatformString()))) key += "_" + PlatformString();
    if (Object* door = findObject("Loading_PageDoor")) door->destroy(); // the loading screen would hide the message
    ForgetDamagedFile(key);
    const bool canBeFetched = !ServerInfo::Current().CDN.empty() || !damagedPackagedBundles.contains(lower(key));
    if (canBeFetched) {
        co_await outcomeOf(ask("Text_AssetFileNotFound", "Text_OK", ""));
    } else {
        Running<bool> box = start(ask(localized("Text_PackageDamaged", key), "Text_Retry", "Text_Quit"));
        if (co_await outcomeOf(box) == Outcome::Ended && !co_await box) {
            World::quit();
            co_return;
        }
    }
    loadScene(1);
}

} // namespace game
