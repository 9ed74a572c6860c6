#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

// An entry of the bundle list.
struct BuildAssetBundleInfo {
    MEMBER_ENUM(BundleType, Scene, Prefabs);

    static constexpr int64_t LargestSize = int64_t(1) << 30;

    BundleType type = BundleType::Scene;
    std::string bundleName; // "ui_Android"
    int version = 0;        // changes with the content
    int64_t size = 0;       // bytes
    std::string md5_str;

    std::string FileName() const; // on servers, in the package and on this device

    // Reports whether the file could be read.
    static bool GetFileMD5(const std::string& path, std::string& digest);
};

struct BuildVersion {
    std::string platform;
    DateTime dateTime;
    std::string clientVersion;
    std::vector<Shared<BuildAssetBundleInfo>> bundles;

    // Returns null for a text that is no list. Bundles with an unknown type, a name that could lead out of their folder
    // or an impossible size are logged and left out.
    static Shared<BuildVersion> Read(const std::string& json);
    Shared<BuildAssetBundleInfo> FindBundleInfo(std::string_view bundleName) const; // in any letter case
};

} // namespace game
