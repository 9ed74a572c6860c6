#include "client/boot/BuildVersion.h"

#include "engine/core/Class.h"

namespace game {

std::string BuildAssetBundleInfo::FileName() const {
    switch (type) {
        case BundleType::Scene: return bundleName + ".scenes";
        case BundleType::Prefabs: return bundleName + ".bundle";
    }
    return bundleName;
}

RECORD(BuildAssetBundleInfo) { FIELDS(type, bundleName, version, size, md5_str); }
RECORD(BuildVersion) { FIELDS(platform, dateTime, clientVersion, bundles); }

} // namespace game
