/*
 * Holds shared assets in one map for the whole program and counts their users. BuildCacheResource
 * comes first and leaves its caller with the first reference; GetCacheResource adds one to an
 * existing entry, and ReleaseCacheResource destroys the asset with the last one.
 */
#include "client/assets/CSTextureLoad.h"

#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/World.h"
#include "engine/draw/Material.h"

namespace game {
namespace {

struct ResourceCache {
    int refCount = 1;
    std::unique_ptr<Asset> resource;
};
OrderedMap<std::string, ResourceCache> cache;
// The comma expression registers the function while static objects are being set up. The function
// empties the map whatever the counts are.
const bool registeredReset = (World::addReset([] { cache.clear(); }), true);

std::string keyOf(const std::string& bundleName, const std::string& resourceName) {
    return bundleName + "_" + resourceName;
}

} // namespace

void CSTextureLoad::BuildCacheResource(const std::string& bundleName, const std::string& resourceName,
                                       std::unique_ptr<Asset> resource) {
    const std::string key = keyOf(bundleName, resourceName);
    // On a duplicate key, the stored asset and its count stay unchanged, and the new asset is
    // destroyed along with the parameter.
    if (cache.contains(key)) log::error("[CSTextureLoad] Key is duplicated : {0}", key);
    else cache[key].resource = std::move(resource);
}

Material* CSTextureLoad::GetCacheResource(const std::string& bundleName, const std::string& resourceName) {
    ResourceCache* entry = cache.find(keyOf(bundleName, resourceName));
    if (!entry) return nullptr;
    entry->refCount++;
    return dynamic_cast<Material*>(entry->resource.get());
}

void CSTextureLoad::ReleaseCacheResource(const std::string& bundleName, const std::string& resourceName) {
    const std::string key = keyOf(bundleName, resourceName);
    ResourceCache* entry = cache.find(key);
    // After one build and one get the count is 2, so the second release removes the entry.
    if (!entry) log::error("[CSTextureLoad] Not found cache : {0}", key);
    else if (--entry->refCount == 0) cache.remove(key);
}

void CSTextureLoad::DumpLoadedCache() {
    for (auto& [key, entry] : cache) log::info("{0}: {1}", key, entry.refCount);
}

} // namespace game
