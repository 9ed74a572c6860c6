#pragma once

#include <utility>

#include "client/assets/Cache.h"
#include "client/settings/BuildVersion.h"
#include "engine/store/Bundle.h"

namespace game {

// Keeps bundles open by name until UnsetCache or Clear closes them. It closes none to make room, even when it is full.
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
    int64_t loadedSize = 0; // bytes
};

} // namespace game
