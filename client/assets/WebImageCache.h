#pragma once

#include <optional>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Pictures from web servers, kept on this device for a week.
class WebImageCache {
public:
    // The bytes of a picture; none when it cannot be had.
    static Task<std::optional<std::string>> Request(std::string address);
    static bool isCached(const std::string& address);
};

} // namespace game
