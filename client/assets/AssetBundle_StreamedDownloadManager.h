#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"

namespace game {

// Downloads one file in fragments, which stay in memory. A server that falls silent is given up.
class AssetBundle_StreamedDownloadManager {
public:
    MEMBER_ENUM(STATUS, None, Processing, Finished, Error)

    // Tells in every frame how many bytes have come.
    Task<STATUS> Download(std::string address, std::function<void(int64_t bytes)> response);

    std::vector<std::string> fragments;
};

} // namespace game
