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

    // None, with a word in the log, for a text that is no list. Bundles whose names could lead out of their folder
    // are left out.
    static Shared<BuildVersion> Read(const std::string& json);
    Shared<BuildAssetBundleInfo> FindBundleInfo(std::string_view bundleName) const; // in any letter case
};

} // namespace game
