/*
 * Waits for a single request to end, reports the outcome with a byte count of 0, and then adds the
 * whole body to fragments as one entry.
 */
#include "client/assets/AssetBundleManager_FULLAPKDownloader.h"

#include "engine/base/Log.h"
#include "engine/web/Http.h"

namespace game {

Task<> AssetBundleManager_FULLAPKDownloader::Download(std::string address, int64_t size, Response response) {
    log::info("Absolute uri {0}", address);
    HttpReply reply({.address = std::move(address)});
    co_await reply.done();
    response(reply.succeeded() ? STATUS::Finished : STATUS::Error, 0);
    fragments.push_back(reply.body());
    co_await nextFrame();
}

} // namespace game
