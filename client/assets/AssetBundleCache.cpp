#include "client/assets/AssetBundleCache.h"

#include "client/assets/AssetBundleManager_Bundle.h"
#include "engine/base/Log.h"

namespace game {

static constexpr int64_t budget = 60 << 20; // bytes

void AssetBundleCache::CacheIn(const Entry& entry) {
    loadedSize += entry.second->size;
    log::info("CacheIn: {0}, Cached Size: {1}", entry.second->bundleName, loadedSize);
}

void AssetBundleCache::CacheOut(const Entry& entry) {
    if (entry.first) AssetBundleManager_Bundle::Instance().Release(entry.second->bundleName, Bundle::Taken::Stays);
    loadedSize -= entry.second->size;
    log::info("CacheOut: {0}, Cached Size: {1}", entry.second->bundleName, loadedSize);
}

bool AssetBundleCache::IsCacheFull() const { return loadedSize > budget || Cache::IsCacheFull(); }

} // namespace game
