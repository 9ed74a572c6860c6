#include "client/assets/WebImageCache.h"

#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"

namespace game {
namespace {

struct CacheInfo {
    std::string url;
    DateTime ttl; // valid until then
    int size = 0;
};
RECORD(CacheInfo) { FIELDS(url, ttl, size); }

std::string fileFor(const std::string& address) { return Files::cacheFolder() + "/webcache_" + md5(address); }

std::optional<std::string> cached(const std::string& address) {
    const std::string file = fileFor(address);
    if (!Files::exists(file) || !Files::exists(file + ".bytes")) return {};
    try {
        CacheInfo info;
        if (!tryFromJson(Files::read(file), info) || info.url != address || info.ttl <= DateTime::localNow()) return {};
        std::string bytes = Files::read(file + ".bytes");
        if (static_cast<int>(bytes.size()) == info.size) return bytes;
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
    }
    return {};
}

void keep(const std::string& address, const std::string& bytes) {
    const std::string file = fileFor(address);
    try {
        Files::write(file + ".bytes", bytes);
        Files::write(file, toJson(CacheInfo{address, DateTime::localNow().addDays(7), static_cast<int>(bytes.size())}));
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
    }
}

} // namespace

bool WebImageCache::isCached(const std::string& address) { return cached(address).has_value(); }

Task<std::optional<std::string>> WebImageCache::Request(std::string address) {
    if (auto bytes = cached(address)) co_return bytes;
    HttpReply reply({.address = address});
    co_await reply.done();
    if (!reply.succeeded()) {
        log::warning("[WebImageCache] Failed to WWW: {0}", reply.message());
        co_return std::nullopt;
    }
    keep(address, reply.body());
    co_return reply.body();
}

} // namespace game
