#include "client/net/Results.h"

namespace game {

RECORD(ServerVersionInfo) {
    FIELDS(major, minor, package, status, reason, server_url, server_code, cdn_url, chat_url, cafe_url, webimage_url,
           market_url, cdn_buffer_size, cdn_timeout_s);
}
RECORD(DefaultResult) { FIELDS(r, e, completed_quests, version, cash, soulDungeonCost, now, new_key, guildId); }
RECORD_FROM(ReplayResult, DefaultResult) { FIELDS(replay); }

} // namespace game
