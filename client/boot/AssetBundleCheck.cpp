// Are the downloaded bundles what the content server has? For the support, and for players who want to start afresh.
#include "client/boot/AssetBundleManager.h"
#include "client/boot/BuildVersion.h"
#include "client/model/UserDataManager.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"

namespace game {

static void report(const std::string& problems) {
    UserDataManager::Instance->WriteLog(problems, "WRONG_DOWNLOAD_FILES");
}

// What is wrong with a stored bundle, as a line for the log; empty: nothing.
static std::string fault(const BuildAssetBundleInfo& bundle, const std::string& file) {
    try {
        const std::string bytes = Files::read(file), digest = md5(bytes);
        if (digest == lower(bundle.md5_str)) return {};
        return format("MD5 does not match : {0} src:{1} disk:{2} file size on disk : {3}\n", bundle.bundleName,
                      bundle.md5_str, digest, bytes.size());
    } catch (const FileError&) {
        return format("MD5 creation failed : {0}\n", bundle.bundleName);
    }
}

Task<std::vector<std::string>> AssetBundleManager::CheckWrongDownloadFiles(CheckProgress progressResponse) {
    std::vector<std::string> wrong;
    if (!buildVersion) {
        report("Not found BuildVersion file");
        co_return wrong;
    }
    std::string problems;
    int done = 0, failures = 0;
    const auto list = buildVersion;
    for (auto& bundle : list->bundles) {
        progressResponse(++done, static_cast<int>(list->bundles.size()), failures);
        const std::string file = Files::dataFolder() + "/" + bundle->FileName();
        if (bundle->md5_str.empty()) {
            report(problems + "Bundle version info has not md5_str!\nDATA: " + toJson(*list) + "\n");
            co_return wrong;
        }
        std::string problem;
        if (!Files::exists(file)) {
            problem = format("File does not exist {0}\n", file);
        } else if (problem = fault(*bundle, file); !problem.empty()) {
            wrong.push_back(file);
        }
        if (!problem.empty()) failures++;
        problems += problem;
        co_await nextFrame();
    }
    if (failures > 0) report(problems);
    co_return wrong;
}

void AssetBundleManager::DeleteVersionFiles(const std::vector<std::string>& files) {
    auto remove = [](const std::string& file) {
        try {
            Files::remove(file);
        } catch (const FileError&) {
            log::exception();
        }
    };
    remove(Files::dataFolder() + "/build.version.json");
    for (auto& file : files) remove(file);
}

} // namespace game
