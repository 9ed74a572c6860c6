#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"

namespace game {

// Downloads one file in fragments, which stay in memory. The download fails if the server sends nothing for some
// seconds.
class AssetBundle_StreamedDownloadManager {
public:
    MEMBER_ENUM(STATUS, None, Processing, Finished, Error, Aborted, ConnectionTimeOut, TimeOut)
    using Response = std::function<void(STATUS status, int64_t bytes)>;

    virtual ~AssetBundle_StreamedDownloadManager() = default;

    // Reports Processing in every frame, then Finished or Error. More than `size` bytes are an error.
    virtual Task<> Download(std::string address, int64_t size, Response response);

    std::vector<std::string> fragments;
    static inline std::string status_str; // the state of the latest download, for developers
};

} // namespace game
