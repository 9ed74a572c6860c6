#include "client/settings/ServerInfo.h"

#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"
#include "engine/store/Json.h"

namespace game {

void ServerInfo::NextCDN() {
    if (CDN == CDN_main) CDN = CDN_1;
    else if (CDN == CDN_1) CDN = CDN_2;
    else if (CDN == CDN_2) CDN = CDN_main;
}

static std::optional<ServerInfo> current;

ServerInfo& ServerInfo::Current() {
    if (!current) Load();
    return *current;
}

void ServerInfo::Load() {
    current.emplace();
    auto text = content::read("settings/server.json");
    if (!text || !tryFromJson(*text, *current)) log::error("Failed to load server.json");
    if (text) log::info("{0}", *text);
    log::info("Version url : {0}", current->VersionURL);
}

static const bool registeredReset = (World::addReset([] {
                                         current.reset();
                                         ServerInfo::version_check_url.clear();
                                     }),
                                     true);

RECORD(ServerInfo) {
    FIELDS(GameServer, server_code, CDN, CDN_main, CDN_1, CDN_2, APK, CSFormat, NoticeURL, BugReporter, CommunityBoard,
           ClientLogURL, ChatServerURL, VersionURL, CafeURL, EventURL, PushID, CouponFormat, storeCd, webImageURL,
           KakaoURL, DevMode, cdn_buffer_size, cdn_timeout_s);
}

} // namespace game
