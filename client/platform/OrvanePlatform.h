#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// The publisher's accounts.
class OrvanePlatform {
public:
    static inline std::string userId;   // who has logged in there
    static inline std::string userSign; // by which the game server knows that it is true
};

} // namespace game
