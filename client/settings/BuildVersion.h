#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

// A bundle is a file with scenes or prefabs, installed with the game or downloaded from a content server.
struct BuildAssetBundleInfo {
    MEMBER_ENUM(BundleType, Scene, Prefabs);

    static constexpr int64_t LargestSize = int64_t(1) << 30;

    BundleType type = BundleType::Scene;
    std::string bundleName;
    int version = 0;
    int64_t size = 0; // bytes
    std::string md5_str;

    std::string FileName() const; // name of the file on servers, in the package and on this device

    // Writes the MD5 sum of a file into `digest`. Returns false if the file can't be read.
    static bool GetFileMD5(const std::string& path, std::string& digest);
};

struct BuildVersion {
    std::string platform;
    DateTime dateTime;
    std::string clientVersion;
    std::vector<Shared<BuildAssetBundleInfo>> bundles;

    // Returns null if `json` is not a list of bundles. Leaves out, and logs, bundles with an unknown type, an
    // impossible size, or a name that could lead out of their folder.
    static Shared<BuildVersion> Read(const std::string& json);
    Shared<BuildAssetBundleInfo> FindBundleInfo(std::string_view bundleName) const;
};

} // namespace game
