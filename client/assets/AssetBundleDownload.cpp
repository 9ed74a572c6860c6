#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/AssetBundle_StreamedDownloadManager.h"
#include "client/platform/PlatformScript.h"
#include "client/settings/BuildVersion.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"
#include "engine/widgets/Localization.h"

namespace game {

static constexpr int64_t largeDownload = 60 << 20; // bytes; during larger downloads the player can read a comic

std::optional<std::string> AssetBundleManager::ReadAllBytesFromAPK(const std::string& path) {
    const std::string file = packageFolder + "/" + path;
    log::info("ReadFileAPK: {0}", path);
    if (!Files::exists(file)) return std::nullopt;
    try {
        return Files::read(file);
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
        return std::nullopt;
    }
}

std::string AssetBundleManager::DownloadedFile(const std::string& fileName) {
    return PlatformScript::GetPersistentDataPath() + "/bundles/" + fileName;
}

Task<std::shared_ptr<Texture>> AssetBundleManager::GetImageFromURL(std::string url) {
    static constexpr std::string_view packaged = "package:"; // prefix of pictures in the game's own content
    if (url.starts_with(packaged)) {
        const auto bytes = content::read("pictures/" + url.substr(packaged.size()));
        auto picture = std::make_shared<Texture>(url, 1, 1);
        co_return bytes && picture->load(*bytes) ? picture : nullptr;
    }
    Ref<Object> busy = showBusy();
    Guard done([busy] { with(busy, [](Object& sign) { sign.send("SetDestroy"); }); });
    HttpReply reply({.address = url});
    co_await reply.done();
    auto picture = std::make_shared<Texture>(url, 1, 1);
    if (reply.succeeded() && picture->load(reply.body())) co_return picture;
    log::warning("There is no picture at {0}: {1}", url, reply.message());
    co_return nullptr;
}

// ---- The list of bundles ----

static Shared<BuildVersion> packagedList() {
    auto text = AssetBundleManager::ReadAllBytesFromAPK(AssetBundleManager::PlatformString() + "/build_Android.json");
    return text ? BuildVersion::Read(*text) : nullptr;
}

Task<> AssetBundleManager::GetBuildVersion() {
    log::info("[ABM] ProcessorType: {0}", Platform::facts().processor);
    ServerInfo& servers = ServerInfo::Current();
    if (servers.CDN.empty()) {
        buildVersion = packagedList();
        co_return;
    }
    for (double pause = 1;; pause = std::min(pause * 2, 10.0)) {
        log::info("GetBuildVersion {0}", servers.CDN);
        HttpReply reply({.address = servers.CDN + "build_Android.json"});
        co_await reply.done();
        if (reply.succeeded())
            if (auto list = BuildVersion::Read(reply.body())) {
                buildVersion = list;
                co_return;
            }
        log::error("No list of bundles from {0}: {1}", servers.CDN,
                   reply.succeeded() ? "it is unreadable" : reply.message());
        servers.NextCDN();
        co_await realSeconds(pause);
    }
}

// ---- Bundles on this device ----

static std::string savedListFile() { return PlatformScript::GetPersistentDataPath() + "/build.version.json"; }
static std::string fileOf(const BuildAssetBundleInfo& bundle) {
    return AssetBundleManager::DownloadedFile(bundle.FileName());
}

// Returns the list that was saved after the last download. If it is missing or unreadable, the result is null, and the
// version files alone decide which bundles are up to date.
static Shared<BuildVersion> savedList() {
    try {
        return Files::exists(savedListFile()) ? BuildVersion::Read(Files::read(savedListFile())) : nullptr;
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
        return nullptr;
    }
}

static bool isStored(const BuildAssetBundleInfo& bundle) {
    const std::string file = fileOf(bundle), version = file + ".version";
    if (!Files::exists(file) || !Files::exists(version)) return false;
    try {
        return toIntOr(Files::read(version), -1) == bundle.version;
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
        return false;
    }
}

void AssetBundleManager::RemoveFile(const std::string& file) {
    try {
        if (!Files::removeFolder(file)) Files::remove(file);
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
    }
}

static bool isSaved(const Shared<BuildVersion>& saved, const BuildAssetBundleInfo& bundle) {
    auto known = saved ? saved->FindBundleInfo(bundle.bundleName) : nullptr;
    if (!known || known->version != bundle.version) return false;
    if (known->md5_str != bundle.md5_str) log::warning("Not match MD5 {0} != {1}", known->md5_str, bundle.md5_str);
    return true;
}

static void saveList(const std::string& list) {
    try {
        Files::write(savedListFile(), list + "\n");
    } catch (const FileError& error) { // harmless: at worst, files of removed bundles are not deleted
        log::error("{0}", error.what());
    }
}

// ---- Downloading ----

static bool isWhole(const std::vector<std::string>& fragments, const BuildAssetBundleInfo& bundle) {
    std::string bytes = joined(fragments, "");
    bool whole = static_cast<int64_t>(bytes.size()) == bundle.size && md5(bytes) == lower(bundle.md5_str);
    if (!whole) log::error("{0} is damaged: {1} bytes have arrived", bundle.FileName(), bytes.size());
    return whole;
}

// Asks the player whether to try again. Returns if he agrees, otherwise the game ends.
static Task<> askToRetry(std::string problem) {
    if (co_await AssetBundleManager::ask(problem, "Text_Retry", "Text_Quit")) co_return;
    World::quit();
    co_await forever();
}

// Writes a downloaded bundle and returns whether that worked. Its version file is deleted first and written last, so a
// bundle with a version file is complete even if the program was interrupted.
static bool store(const BuildAssetBundleInfo& bundle, const std::vector<std::string>& fragments) {
    const std::string file = fileOf(bundle);
    const double begin = realTime();
    try {
        Files::remove(file + ".version");
        Files::removeFolder(file);
        Files::write(file, fragments);
        Files::write(file + ".version", std::to_string(bundle.version));
        log::info("Written: {0}s", realTime() - begin);
        return true;
    } catch (const FileError& error) {
        log::error("{0}", error.what());
        return false;
    }
}

static Task<> fetch(Shared<BuildAssetBundleInfo> bundle, std::function<void(int64_t bytes)> progress) {
    using STATUS = AssetBundle_StreamedDownloadManager::STATUS;
    for (;;) {
        const std::string address = ServerInfo::Current().CDN + bundle->FileName();
        log::info("Download: {0}, version: {1}, crc: {2}", address, bundle->version, bundle->md5_str);
        AssetBundle_StreamedDownloadManager download;
        STATUS last = STATUS::None;
        co_await download.Download(address, bundle->size, [&](STATUS status, int64_t bytes) {
            last = status;
            progress(bytes);
        });
        if (last == STATUS::Finished && isWhole(download.fragments, *bundle)) {
            while (!store(*bundle, download.fragments)) co_await askToRetry("Text_Cant_Write_To_Disk");
            co_return;
        }
        download.fragments.clear();
        const bool hasServer = !ServerInfo::Current().CDN.empty();
        co_await askToRetry(hasServer ? "Error_NetworkFail" : localized("Text_PackageDamaged", bundle->bundleName));
        ServerInfo::Current().NextCDN();
    }
}

static int64_t availableMegabytes() { return Platform::memory().available >> 20; }

Task<bool> AssetBundleManager::CheckAndDownloadBundles(UpdateProgress onUpdateProgress, DownloadInfo onDownloadInfo) {
    const auto list = buildVersion;
    if (!list) co_return false;
    const auto saved = savedList();
    log::info("Checking FullDownloadAPK");
    const auto packaged = packagedList();
    IsFulldownloadAPK = packaged != nullptr;
    log::info("-> Start DownloadBundles AvailMem [{0}] MB", availableMegabytes());

    // Without a server, damaged bundles of the package cannot be replaced and are used as they are.
    const bool hasServer = !ServerInfo::Current().CDN.empty();
    std::vector<Shared<BuildAssetBundleInfo>> candidates;
    for (auto& bundle : list->bundles) {
        if (isSaved(saved, *bundle) && isStored(*bundle)) continue;
        auto included = packaged ? packaged->FindBundleInfo(bundle->bundleName) : nullptr;
        const bool isDamaged = hasServer && damagedPackagedBundles.contains(lower(bundle->bundleName));
        if (included && included->version == bundle->version && !isDamaged) {
            log::info("[FullAPK] Skip {0}", included->bundleName);
            if (isStored(*bundle)) continue;
            RemoveFile(fileOf(*bundle) + ".version"); // OpenFile would prefer the older download
            RemoveFile(fileOf(*bundle));
        } else candidates.push_back(bundle);
    }
    if (!candidates.empty()) co_await ask("Text_Check_Download", "", "");

    int64_t total = 0;
    for (auto& bundle : candidates) total += bundle->size;
    const bool large = total >= largeDownload;
    const int count = static_cast<int>(candidates.size());
    for (int index = 0; index < count; index++) {
        auto& bundle = candidates[static_cast<size_t>(index)];
        onUpdateProgress(0, large);
        if (isStored(*bundle)) continue; // downloaded earlier, but the game ended before saveList
        log::info("Version file not found: {0}.version", fileOf(*bundle));
        co_await fetch(bundle, [=, size = bundle->size](int64_t bytes) {
            onUpdateProgress(static_cast<float>(bytes) / static_cast<float>(std::max<int64_t>(size, 1)), large);
            onDownloadInfo(index, count, bytes, size);
        });
    }

    if (saved)
        for (auto& old : saved->bundles)
            if (!list->FindBundleInfo(old->bundleName)) {
                log::info("Delete: {0}", old->FileName());
                RemoveFile(fileOf(*old));
            }
    if (!candidates.empty()) saveList(toJson(*list));
    co_await nextFrame();
    log::info("-> End DownloadBundles  AvailMem [{0}] MB", availableMegabytes());
    co_return true;
}

} // namespace game
