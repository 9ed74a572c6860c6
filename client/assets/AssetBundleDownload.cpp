#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/AssetBundle_StreamedDownloadManager.h"
#include "client/settings/BuildVersion.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Texture.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"

namespace game {

static constexpr int64_t largeDownload = 60 << 20; // bytes, from which the player gets something to read

std::optional<std::string> AssetBundleManager::ReadAllBytesFromAPK(const std::string& path) {
    const std::string file = packageFolder + "/" + path;
    return Files::exists(file) ? std::optional(Files::read(file)) : std::nullopt;
}

Task<std::shared_ptr<Texture>> AssetBundleManager::GetImageFromURL(std::string url) {
    Ref<Object> busy = showBusy();
    Guard done([busy] { with(busy, [](Object& sign) { sign.send("SetDestroy"); }); });
    HttpReply reply({.address = url});
    co_await reply.done();
    auto picture = std::make_shared<Texture>(url, 1, 1);
    if (reply.succeeded() && picture->load(reply.body())) co_return picture;
    log::warning("There is no picture at {0}: {1}", url, reply.message());
    co_return nullptr;
}

// ---- The list ----

static Shared<BuildVersion> packagedList() {
    auto text = AssetBundleManager::ReadAllBytesFromAPK(AssetBundleManager::PlatformString() + "/build_Android.json");
    return text ? BuildVersion::Read(*text) : nullptr;
}

Task<> AssetBundleManager::GetBuildVersion() {
    ServerInfo& servers = ServerInfo::Current();
    if (servers.CDN.empty()) {
        buildVersion = packagedList();
        co_return;
    }
    for (double pause = 1;; pause = std::min(pause * 2, 10.0)) {
        HttpReply reply({.address = servers.CDN + "build_Android.json"});
        co_await reply.done();
        if (reply.succeeded())
            if (auto list = BuildVersion::Read(reply.body())) {
                buildVersion = list;
                co_return;
            }
        log::warning("No list of bundles from {0}: {1}", servers.CDN, reply.message());
        servers.NextCDN();
        co_await realSeconds(pause);
    }
}

// ---- What is missing on this device ----

static std::string savedListFile() { return Files::dataFolder() + "/build.version.json"; }
static std::string fileOf(const BuildAssetBundleInfo& bundle) { return Files::dataFolder() + "/" + bundle.FileName(); }

static Shared<BuildVersion> savedList() {
    return Files::exists(savedListFile()) ? BuildVersion::Read(Files::read(savedListFile())) : nullptr;
}

static bool isStored(const BuildAssetBundleInfo& bundle) {
    const std::string file = fileOf(bundle);
    return Files::exists(file) && Files::exists(file + ".version") &&
           toIntOr(Files::read(file + ".version"), -1) == bundle.version;
}

static void removeStored(const BuildAssetBundleInfo& bundle) {
    Files::remove(fileOf(bundle) + ".version");
    Files::remove(fileOf(bundle));
}

static std::vector<Shared<BuildAssetBundleInfo>> missingBundles(const BuildVersion& offered,
                                                                const Shared<BuildVersion>& packaged) {
    std::vector<Shared<BuildAssetBundleInfo>> missing;
    for (auto& bundle : offered.bundles) {
        if (isStored(*bundle)) continue;
        auto own = packaged ? packaged->FindBundleInfo(bundle->bundleName) : nullptr;
        if (own && own->version == bundle->version)
            removeStored(*bundle); // an older download would hide the packaged one
        else missing.push_back(bundle);
    }
    return missing;
}

static void saveList(const std::string& list) {
    try {
        Files::write(savedListFile(), list);
    } catch (const FileError& error) { // costs no more than a few files that nobody needs
        log::error("{0}", error.what());
    }
}

// ---- Downloading ----

static bool isWhole(const std::vector<std::string>& fragments, const BuildAssetBundleInfo& bundle) {
    std::string bytes = joined(fragments, "");
    bool whole = static_cast<int64_t>(bytes.size()) == bundle.size && md5(bytes) == lower(bundle.md5_str);
    if (!whole) log::error("{0} arrived broken", bundle.FileName());
    return whole;
}

// The player gives up, or another attempt begins.
static Task<> askToRetry(std::string problem) {
    if (co_await AssetBundleManager::ask(problem, "Text_Retry", "Text_Quit")) co_return;
    World::quit();
    co_await forever();
}

// The version goes first and comes last: a bundle with a version is whole, whatever interrupts this.
static bool store(const BuildAssetBundleInfo& bundle, const std::vector<std::string>& fragments) {
    const std::string file = fileOf(bundle);
    try {
        Files::remove(file + ".version");
        Files::write(file, fragments);
        Files::write(file + ".version", std::to_string(bundle.version));
        return true;
    } catch (const FileError& error) {
        log::error("{0}", error.what());
        return false;
    }
}

static Task<> fetch(Shared<BuildAssetBundleInfo> bundle, std::function<void(int64_t bytes)> progress) {
    AssetBundle_StreamedDownloadManager download;
    for (;;) {
        const std::string address = ServerInfo::Current().CDN + bundle->FileName();
        log::info("Download: {0}, version: {1}, crc: {2}", address, bundle->version, bundle->md5_str);
        auto end = co_await download.Download(address, progress);
        if (end == AssetBundle_StreamedDownloadManager::STATUS::Finished && isWhole(download.fragments, *bundle)) break;
        download.fragments.clear();
        co_await askToRetry("Error_NetworkFail");
        ServerInfo::Current().NextCDN();
    }
    while (!store(*bundle, download.fragments)) co_await askToRetry("Text_Cant_Write_To_Disk");
}

Task<bool> AssetBundleManager::CheckAndDownloadBundles(UpdateProgress onUpdateProgress, DownloadInfo onDownloadInfo) {
    if (!buildVersion) co_return false;
    auto saved = savedList(), packaged = packagedList();
    IsFulldownloadAPK = packaged != nullptr;
    auto missing = missingBundles(*buildVersion, packaged);
    if (!missing.empty()) co_await ask("Text_Check_Download", "", "");

    int64_t total = 0;
    for (auto& bundle : missing) total += bundle->size;
    const bool large = total >= largeDownload;
    const int count = static_cast<int>(missing.size());
    for (int index = 0; index < count; index++) {
        auto& bundle = missing[static_cast<size_t>(index)];
        onUpdateProgress(0, large);
        co_await fetch(bundle, [=, size = bundle->size](int64_t bytes) {
            onUpdateProgress(static_cast<float>(bytes) / static_cast<float>(std::max<int64_t>(size, 1)), large);
            onDownloadInfo(index, count, bytes, size);
        });
    }

    if (saved)
        for (auto& old : saved->bundles)
            if (!buildVersion->FindBundleInfo(old->bundleName)) {
                log::info("Delete: {0}", old->FileName());
                removeStored(*old);
            }
    const std::string list = toJson(*buildVersion);
    if (!saved || toJson(*saved) != list) saveList(list);
    co_await nextFrame();
    co_return true;
}

} // namespace game
