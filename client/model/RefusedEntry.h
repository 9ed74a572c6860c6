#pragma once

#include <string>

namespace game {

// Why the server refused a battle that had already left the lobby. The battle loader sets this, and the screen from which
// the battle began shows it and clears the flag.
struct RefusedEntry {
    static inline bool bGuildRaidEnterError = false;
    static inline std::string GuildRaidEnterError_msg;
    static inline bool bWorldBossEnterError = false;
    static inline std::string bWorldBossEnterError_msg;
};

} // namespace game
