#pragma once

#include <string>

namespace game {

// Why the server refused a battle after the player had left the lobby for it. The battle loader sets this and leads him
// back. The screen from which the battle began shows the text and clears the flag.
struct RefusedEntry {
    static inline bool bGuildRaidEnterError = false;
    static inline std::string GuildRaidEnterError_msg;
    static inline bool bWorldBossEnterError = false;
    static inline std::string bWorldBossEnterError_msg;
};

} // namespace game
