#pragma once

#include <algorithm>
#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Time.h"

namespace game {

// Keeps the last things by name, up to a limit. What counts least goes first: little wanted, seldom used, long ago.
template <class T>
class Cache {
public:
    explicit Cache(int limit) : Limit(limit) {}

    int Limit;

    bool IsCached(const std::string& Key) const { return entries.contains(Key); }
    T GetCache(const std::string& Key) { // counts as a use
        Entry* entry = entries.find(Key);
        if (!entry) return T();
        entry->accessCount++;
        entry->lastAccessTime = realTime();
        return entry->value;
    }
    void SetCache(const std::string& Key, T Value, float priority) {
        while (IsCacheFull() && !entries.empty()) RemoveCacheOne();
        entries.set(Key, {std::move(Value), realTime(), 1, priority});
    }
    void Clear() { entries.clear(); }
    int Count() const { return static_cast<int>(entries.size()); }

private:
    struct Entry {
        T value;
        float lastAccessTime = 0;
        int accessCount = 1;
        float priority = 1; // higher stays longer
    };

    bool IsCacheFull() const { return Count() >= Limit; }
    void RemoveCacheOne() {
        auto score = [now = realTime()](const Entry& entry) {
            return entry.priority /
                   (1 + std::max(0.0001f, now - entry.lastAccessTime) / static_cast<float>(entry.accessCount));
        };
        auto lowest = std::min_element(entries.begin(), entries.end(),
                                       [&](auto& a, auto& b) { return score(a.second) < score(b.second); });
        entries.remove(std::string(lowest->first));
    }

    OrderedMap<std::string, Entry> entries;
};

} // namespace game
