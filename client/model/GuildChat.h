#pragma once

#include <string>

#include "client/Hook.h"

namespace game {

// Writes a message about the player into a guild's chat, such as that he has joined. The chat client sets this hook.
struct GuildChat {
    static inline Hook<void(int64_t guildId, std::string text)> send;
};

} // namespace game
