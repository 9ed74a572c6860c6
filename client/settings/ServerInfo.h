#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// The addresses of all servers. They come from the packaged settings. The version check replaces some of them, so read
// an address each time you need it.
class ServerInfo {
public:
    // The address for version checks. It stays the same when a version check changes GameServer.
    static inline std::string version_check_url;

    std::string GameServer;
    std::string server_code;
    std::string CDN; // the content server in use
    std::string CDN_main;
    std::string CDN_1;
    std::string CDN_2;
    std::string APK; // the game's page in the app store, for updates
    std::string CSFormat;
    std::string NoticeURL;
    std::string BugReporter;
    std::string CommunityBoard;
    std::string ClientLogURL;
    std::string ChatServerURL;
    std::string VersionURL;
    std::string CafeURL;
    std::string EventURL;
    std::string PushID;
    std::string CouponFormat;
    std::string storeCd;
    std::string webImageURL;
    std::string KakaoURL; // the social platform; https only
    bool DevMode = false;
    int cdn_buffer_size = 102400; // bytes
    int cdn_timeout_s = 5;

    void NextCDN(); // switches to the next content server; called after a download has failed

    static ServerInfo& Current(); // loads the packaged file "settings/server.json" at the first call
    static void Load(); // reads the packaged file again
};

} // namespace game
