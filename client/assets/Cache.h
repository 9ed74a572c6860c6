#pragma once

#include <algorithm>
#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Time.h"

namespace game {

// Keeps recently used values by name, up to a limit. A full cache drops the value with the lowest score, which depends
// on priority, number of uses and time since the last use.
template <class T>
class Cache {
public:
    explicit Cache(int limit) : Limit(limit) {}
    virtual ~Cache() = default;

    int Limit;

    bool IsCached(const std::string& Key) const { return entries.contains(Key); }
    T GetCache(const std::string& Key) {
        Info* info = entries.find(Key);
        if (!info) return T();
        info->accessCount++;
        info->lastAccessTime = realTime();
        return info->value;
    }
    // If nothing may be dropped, the cache grows beyond its limit.
    void SetCache(const std::string& Key, T Value, float inPriority) {
        while (IsCacheFull() && RemoveCacheOne()) {}
        entries.set(Key, {Value, realTime(), 1, inPriority});
        CacheIn(Value);
    }
    void UnsetCache(const std::string& Key) {
        if (Info* info = entries.find(Key)) {
            CacheOut(info->value);
            entries.remove(Key);
        }
    }
    void UpdateCache(const std::string& Key, float inPriority) {
        if (Info* info = entries.find(Key)) {
            info->lastAccessTime = realTime();
            info->priority = inPriority;
        }
    }
    void Clear() {
        for (auto& [key, info] : entries) CacheOut(info.value);
        entries.clear();
    }
    bool RemoveCacheOne() { // returns whether a value was dropped
        auto score = [now = realTime()](const Info& info) {
            return info.priority / (1 + std::max(0.0001, now - info.lastAccessTime) / info.accessCount);
        };
        auto lowest = std::min_element(entries.begin(), entries.end(),
                                       [&](auto& a, auto& b) { return score(a.second) < score(b.second); });
        if (lowest == entries.end() || !AllowCacheOut(lowest->second.value)) return false;
        CacheOut(lowest->second.value);
        entries.remove(std::string(lowest->first));
        return true;
    }
    int Count() const { return static_cast<int>(entries.size()); }

protected:
    virtual void CacheIn(const T& value) {}
    virtual void CacheOut(const T& value) {}
    virtual bool IsCacheFull() const { return Count() >= Limit; }
    virtual bool AllowCacheOut(const T& value) const { return true; }

private:
    struct Info {
        T value;
        double lastAccessTime = 0;
        int accessCount = 1;
        float priority = 1; // values with a higher priority stay longer
    };
    OrderedMap<std::string, Info> entries;
};

} // namespace game
