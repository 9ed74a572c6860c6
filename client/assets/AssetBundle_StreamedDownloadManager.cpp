/*
 * Polls one HTTP request once per frame and moves whatever has arrived into fragments, whose
 * entries in order make up the file. The loop ends when the request is done or too much data has
 * come, and one final report follows.
 */
#include "client/assets/AssetBundle_StreamedDownloadManager.h"

#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/web/Http.h"

namespace game {

Task<> AssetBundle_StreamedDownloadManager::Download(std::string address, int64_t size, Response response) {
    const ServerInfo& servers = ServerInfo::Current();
    HttpReply reply({.address = address,
                     .connectTimeout = servers.cdn_timeout_s,
                     .timeout = servers.cdn_timeout_s, // seconds without any data; a large bundle may take minutes
                     .fragmentSize = servers.cdn_buffer_size});
    status_str = "Download send";
    int64_t total = 0;
    for (bool done = false; !done;) {
        // The state is read before the fragments are taken, so data that arrives between the two
        // calls is still collected in this last round.
        done = reply.isDone();
        int64_t taken = 0;
        for (auto& fragment : reply.takeFragments()) {
            taken += static_cast<int64_t>(fragment.size());
            fragments.push_back(std::move(fragment));
        }
        total += taken;
        // With a size of 100, fragments of 60 and 50 bytes end the loop at 110, while exactly 100
        // bytes are accepted.
        if (done || total > size) break;
        response(STATUS::Processing, reply.bytesReceived());
        status_str = taken > 0 ? "GetFragments : " + std::to_string(taken) : std::string(enumText(reply.state()));
        co_await nextFrame();
    }
    if (reply.succeeded() && total <= size) {
        response(STATUS::Finished, total);
        status_str = "Download finished " + std::to_string(total);
    } else {
        log::error("Failed to download {0}: {1}", address,
                   total > size ? "it is larger than the list says" : reply.message());
        response(STATUS::Error, reply.bytesReceived());
        status_str = "Download error";
    }
}

} // namespace game
