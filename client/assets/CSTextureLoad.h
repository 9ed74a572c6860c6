#pragma once

#include <memory>
#include <string>

#include "client/Game.h"
#include "engine/core/Asset.h"

namespace engine {
class Material;
}

namespace game {

// Resources that several screens share, by bundle and name. A resource is destroyed when all references to it have been
// returned.
class CSTextureLoad {
public:
    static void BuildCacheResource(const std::string& bundleName, const std::string& resourceName,
                                   std::unique_ptr<Asset> resource); // with one reference
    // Adds a reference, also if the resource is no material and the result is null.
    static Material* GetCacheResource(const std::string& bundleName, const std::string& resourceName);
    static void ReleaseCacheResource(const std::string& bundleName, const std::string& resourceName);
    static void DumpLoadedCache();
};

} // namespace game
