#pragma once

#include <string>
#include <vector>

#include "client/records/QuestInformation.h"
#include "engine/base/DateTime.h"
#include "engine/core/Class.h"

namespace game {

struct ServerVersionInfo {
    int major = 0;
    int minor = 0;
    int package = 0;
    std::string status; // "ONLINE", "NEED_UPDATE" or "MAINTENANCE"
    std::string reason;
    std::string server_url;
    std::string server_code;
    std::string cdn_url; // one to three, with commas between
    std::string chat_url;
    std::string cafe_url;
    std::string webimage_url;
    std::string market_url;
    int cdn_buffer_size = 4096;
    int cdn_timeout_s = 5;
};

// What every answer carries. The record of an answer extends it; its fields are called like the answer's
// members.
struct DefaultResult {
    bool r = false; // the request was carried out
    std::string e;  // why not: an error code
    std::vector<Shared<QuestInformation>> completed_quests;
    Shared<ServerVersionInfo> version;
    int cash = 0;
    int soulDungeonCost = 0;
    DateTime now = DateTime::localNow(); // the server's clock
    std::string new_key;                 // a new session key, or empty
    int64_t guildId = 0;
};

struct ReplayResult : DefaultResult {
    std::string replay; // the report of a fight, as it was sent at its end
};

} // namespace game
