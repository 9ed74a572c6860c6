#pragma once

#include <memory>
#include <string>

#include "client/Game.h"
#include "engine/core/Asset.h"

namespace engine {
class Material;
}

namespace game {

// Keeps resources that several screens share, and finds them by bundle and name. A resource is destroyed when all
// references to it have been returned.
class CSTextureLoad {
public:
    static void BuildCacheResource(const std::string& bundleName, const std::string& resourceName,
                                   std::unique_ptr<Asset> resource); // adds a resource with one reference
    // Adds a reference to the resource and returns it. If the resource is not a material, returns null but still adds
    // the reference.
    static Material* GetCacheResource(const std::string& bundleName, const std::string& resourceName);
    static void ReleaseCacheResource(const std::string& bundleName, const std::string& resourceName);
    static void DumpLoadedCache();
};

} // namespace game
