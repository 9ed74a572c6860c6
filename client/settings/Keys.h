#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// Secrets of this edition, from the packaged file "settings/keys.json". They never reach the log.
struct Keys {
    std::string crypt;           // 32 letters and digits, the same as the server's
    std::string developer;       // empty: developer requests are not sent
    std::string developerTables; // address of the table server for developers

    static const Keys& Get();
};

} // namespace game
