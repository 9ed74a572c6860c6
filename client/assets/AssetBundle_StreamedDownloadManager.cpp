#include "client/assets/AssetBundle_StreamedDownloadManager.h"

#include <iterator>

#include "client/settings/ServerInfo.h"
#include "engine/web/Http.h"

namespace game {

Task<AssetBundle_StreamedDownloadManager::STATUS> AssetBundle_StreamedDownloadManager::Download(
    std::string address, std::function<void(int64_t bytes)> response) {
    const ServerInfo& servers = ServerInfo::Current();
    HttpReply reply({.address = std::move(address),
                     .connectTimeout = servers.cdn_timeout_s,
                     .timeout = servers.cdn_timeout_s, // of silence: a large bundle takes minutes
                     .fragmentSize = servers.cdn_buffer_size});
    for (bool done = false; !done;) {
        done = reply.isDone();
        for (auto& fragment : reply.takeFragments()) fragments.push_back(std::move(fragment));
        response(reply.bytesReceived());
        if (!done) co_await nextFrame();
    }
    co_return reply.succeeded() ? STATUS::Finished : STATUS::Error;
}

} // namespace game
