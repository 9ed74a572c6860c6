/*
 * Tests which entry a full cache gives up, a cache of bundles that may exceed its limit, and
 * resources that live as long as they are referenced. Time passes only through World::run(), so
 * the ages of the entries are exact.
 */
#include "client/assets/Cache.h"

#include <gtest/gtest.h>

#include "client/assets/AssetBundleCache.h"
#include "client/assets/CSTextureLoad.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"

using namespace game;

namespace {

struct Letters : Cache<std::string> {
    using Cache::Cache;
    // The values in the order in which they left the cache, whether replaced, unset or cleared.
    std::string dropped;
    void CacheOut(const std::string& value) override { dropped += value; }
};

} // namespace

TEST(Cache, DropsTheLowestScore) {
    Letters cache(2);
    cache.SetCache("A", "a", 1);
    World::run(50, 0.1);
    cache.SetCache("B", "b", 1);
    // A is now 35 seconds old and B 30. Their scores are equal, so the age decides.
    World::run(30 * 10, 0.1);
    cache.SetCache("C", "c", 1); // replaces A, which has been unused for longer than B
    EXPECT_EQ(cache.dropped, "a");
    World::run(10, 0.1);
    // The higher score protects B, so D replaces C, although C is newer.
    cache.UpdateCache("B", 5);
    cache.SetCache("D", "d", 1);
    EXPECT_EQ(cache.dropped, "ac");
    cache.UnsetCache("D");
    cache.Clear();
    EXPECT_EQ(cache.dropped, "acdb");
    EXPECT_FALSE(cache.IsCached("B"));
    World::reset();
}

TEST(Cache, OfBundlesGrowsBeyondItsLimit) {
    AssetBundleCache cache(1);
    for (const char* name : {"one", "two"}) {
        auto info = make<BuildAssetBundleInfo>();
        info->bundleName = name;
        info->size = 1 << 30;
        cache.SetCache(name, {nullptr, info}, 1);
    }
    EXPECT_EQ(cache.Count(), 2);
}

TEST(CSTextureLoad, DestroysAResourceWithItsLastReference) {
    struct Resource : Asset {
        // Refers to a variable of the test, which can still be read when the resource is gone.
        bool& alive;
        explicit Resource(bool& alive) : Asset("Resource"), alive(alive) { alive = true; }
        ~Resource() override { alive = false; }
    };
    bool alive = false;
    // Building counts the first reference and GetCacheResource() the second, so it takes two
    // releases to destroy the resource.
    CSTextureLoad::BuildCacheResource("ui", "frame", std::make_unique<Resource>(alive));
    // Returns null, since "frame" is no material, but counts the reference.
    EXPECT_EQ(CSTextureLoad::GetCacheResource("ui", "frame"), nullptr);
    CSTextureLoad::ReleaseCacheResource("ui", "frame");
    EXPECT_TRUE(alive);
    CSTextureLoad::ReleaseCacheResource("ui", "frame");
    EXPECT_FALSE(alive);
    LogCapture log;
    CSTextureLoad::ReleaseCacheResource("ui", "frame");
    EXPECT_TRUE(log.contains("[CSTextureLoad] Not found cache : ui_frame"));
}
