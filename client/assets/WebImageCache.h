#pragma once

#include <optional>
#include <string>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace game {

// Pictures from web servers. They are kept on this device for a week.
class WebImageCache {
public:
    static constexpr int CACHE_TTL = 7; // days

    struct CacheInfo {
        std::string url;
        DateTime ttl; // the end of the picture's validity, in local time
        int size = 0; // bytes
    };

    // Returns the bytes of a picture, or nullopt if there is none. An address with "file:" names a file of this device.
    static Task<std::optional<std::string>> Request(std::string address);
    static bool isCached(const std::string& address, CacheInfo* outCachedInfo = nullptr);
};

} // namespace game
