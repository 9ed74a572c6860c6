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
    std::string cdn_url; // one to three addresses, separated by commas
    std::string chat_url;
    std::string cafe_url;
    std::string webimage_url;
    std::string market_url;
    int cdn_buffer_size = 4096;
    int cdn_timeout_s = 5;
};

// With this default, a member that the answer leaves out is an empty list or record instead of null:
//     Shared<WorldBossInfo> info = blank;
// Leave the default out for records that cannot be empty, such as a new hero, and where null means that the player's
// data stays as it was.
struct Blank {
    template <class T>
    operator Shared<T>() const {
        return make<T>();
    }
};
inline constexpr Blank blank;

// Base of all answer records. Fields have the names of the answer's JSON members.
struct DefaultResult {
    bool r = false; // false: the server refused the request
    std::string e;  // error code of a refusal
    std::vector<Shared<QuestInformation>> completed_quests;
    Shared<ServerVersionInfo> version;
    int cash = 0;
    int soulDungeonCost = 0;
    DateTime now = DateTime::localNow(); // the server's clock
    std::string new_key;                 // a new session key, or empty
    int64_t guildId = 0;
};

struct ReplayResult : DefaultResult {
    std::string replay; // battle report, as the client sent it after the fight
};

} // namespace game
