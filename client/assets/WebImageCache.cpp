/*
 * Fetches pictures by address and keeps downloaded ones on disk. Request reads local files
 * directly; for other addresses it tries the stored copy and then the network, and stores only
 * data that Image::sizeOf recognises. A stored picture has two files: one with the bytes, and one
 * with a JSON record that decides whether those bytes may still be used.
 */
#include "client/assets/WebImageCache.h"

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"
#include "engine/draw/Image.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"

namespace game {
namespace {

// The hash turns an address of any length, with characters such as "/", into a valid file name.
std::string infoFile(const std::string& address) { return Files::cacheFolder() + "/webcache_" + md5(address); }
std::string dataFile(const std::string& address) { return infoFile(address) + ".bytes"; }

bool isLocal(const std::string& address) { return address.starts_with("file:"); }

std::optional<std::string> read(const std::string& file) {
    try {
        return Files::read(file);
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
        return std::nullopt;
    }
}

// Reads the file at an address that begins with "file:". Only regular files are read, since reading a device file such
// as /dev/zero would never end.
std::optional<std::string> readLocal(const std::string& address) {
    const std::string file = address.substr(address.starts_with("file://") ? 7 : 5);
    std::error_code none;
    return std::filesystem::is_regular_file(file, none) ? read(file) : std::nullopt;
}

std::optional<std::string> cached(const std::string& address) {
    WebImageCache::CacheInfo info;
    if (isLocal(address) || !WebImageCache::isCached(address, &info)) return std::nullopt;
    auto bytes = read(dataFile(address));
    // A size that differs from the record, for example after an interrupted write, makes Request
    // download the picture again.
    if (!bytes || static_cast<int>(bytes->size()) != info.size) return std::nullopt;
    log::info("Use cached: {0}", dataFile(address));
    return bytes;
}

void keep(const std::string& address, const std::string& bytes) {
    const DateTime end = DateTime::localNow().addDays(WebImageCache::CACHE_TTL);
    try {
        // The record is written last, so a failure while writing the bytes leaves no new record
        // for them. A failed write costs only the stored copy, as Request still returns the
        // picture.
        Files::write(dataFile(address), bytes);
        Files::write(infoFile(address), toJson(WebImageCache::CacheInfo{address, end, static_cast<int>(bytes.size())}));
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
    }
}

} // namespace

bool WebImageCache::isCached(const std::string& address, CacheInfo* outCachedInfo) {
    if (isLocal(address)) return true;
    if (!Files::exists(infoFile(address)) || !Files::exists(dataFile(address))) return false;
    CacheInfo info;
    auto text = read(infoFile(address));
    if (!text || !tryFromJson(*text, info)) return false;
    // Filled in even if the record turns out to be expired, so callers must check the returned
    // value first.
    if (outCachedInfo) *outCachedInfo = info;
    return info.url == address && info.ttl > DateTime::localNow();
}

Task<std::optional<std::string>> WebImageCache::Request(std::string address) {
    if (isLocal(address)) co_return readLocal(address);
    if (auto bytes = cached(address)) co_return bytes;
    log::info("[WebImageCache] Start to download {0}", address);
    HttpReply reply({.address = address});
    co_await reply.done();
    if (!reply.succeeded()) {
        log::warning("[WebImageCache] Failed to WWW: {0}", reply.message());
        co_return std::nullopt;
    }
    log::info("[WebImageCache] Done WWW: {0}", address);
    if (!Image::sizeOf(reply.body())) { // for example the login page of a public network, which must not be stored
        log::warning("[WebImageCache] There is no picture at {0}", address);
        co_return std::nullopt;
    }
    keep(address, reply.body());
    co_return reply.body();
}

RECORD(WebImageCache::CacheInfo) { FIELDS(url, ttl, size); }

} // namespace game
