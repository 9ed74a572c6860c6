#pragma once

#include <utility>

#include "client/assets/Cache.h"
#include "client/settings/BuildVersion.h"
#include "engine/store/Bundle.h"

namespace game {

// Keeps bundles open by name. It counts as full above 60 MiB. Only UnsetCache and Clear close a bundle.
class AssetBundleCache : public Cache<std::pair<Ref<Bundle>, Shared<BuildAssetBundleInfo>>> {
public:
    using Entry = std::pair<Ref<Bundle>, Shared<BuildAssetBundleInfo>>;
    using Cache::Cache;

protected:
    void CacheIn(const Entry& entry) override;
    void CacheOut(const Entry& entry) override;
    bool IsCacheFull() const override;
    bool AllowCacheOut(const Entry& entry) const override { return false; }

private:
    int64_t loadedSize = 0; // bytes, as listed
};

} // namespace game
