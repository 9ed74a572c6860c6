#pragma once

#include <string>

#include "client/Hook.h"

namespace game {

// Messages about the player that requests send to a guild's chat. The chat client sets `send`.
struct GuildChat {
    static inline Hook<void(int64_t guildId, std::string text)> send;
};

} // namespace game
