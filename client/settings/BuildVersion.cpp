#include "client/settings/BuildVersion.h"

#include <algorithm>
#include <cctype>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"

namespace game {

std::string BuildAssetBundleInfo::FileName() const {
    switch (type) {
        case BundleType::Scene: return bundleName + ".scenes";
        case BundleType::Prefabs: return bundleName + ".bundle";
    }
    return bundleName;
}

bool BuildAssetBundleInfo::GetFileMD5(const std::string& path, std::string& digest) {
    try {
        digest = md5(Files::read(path));
        return true;
    } catch (const FileError&) {
        log::exception("Failed to read " + path);
        return false;
    }
}

// Whether a bundle's name can be used as the name of a file. It comes from a content server, and must not lead into
// other folders.
static bool isPlainName(const std::string& name) {
    return !name.empty() && name[0] != '.' && std::all_of(name.begin(), name.end(), [](unsigned char c) {
        return std::isalnum(c) || c == '_' || c == '-' || c == '.';
    });
}

static bool isAcceptable(const BuildAssetBundleInfo& bundle) {
    using Type = BuildAssetBundleInfo::BundleType;
    return isPlainName(bundle.bundleName) && (bundle.type == Type::Scene || bundle.type == Type::Prefabs) &&
           bundle.size >= 0 && bundle.size <= BuildAssetBundleInfo::LargestSize;
}

Shared<BuildVersion> BuildVersion::Read(const std::string& json) {
    auto list = make<BuildVersion>();
    if (!tryFromJson(json, *list)) return nullptr;
    std::erase_if(list->bundles, [](auto& bundle) {
        if (bundle && isAcceptable(*bundle)) return false;
        if (bundle)
            log::error("The bundle \"{0}\" is ignored: type {1}, {2} bytes", bundle->bundleName,
                       static_cast<int>(bundle->type), bundle->size);
        return true;
    });
    return list;
}

Shared<BuildAssetBundleInfo> BuildVersion::FindBundleInfo(std::string_view bundleName) const {
    for (auto& bundle : bundles)
        if (equalsIgnoringCase(bundle->bundleName, bundleName)) return bundle;
    return nullptr;
}

RECORD(BuildAssetBundleInfo) { FIELDS(type, bundleName, version, size, md5_str); }
RECORD(BuildVersion) { FIELDS(platform, dateTime, clientVersion, bundles); }

} // namespace game
