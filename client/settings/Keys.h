#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// Secrets of this edition, from the packaged file "settings/keys.json". The log masks them.
struct Keys {
    std::string crypt;           // 32 letters and digits; the server has the same key
    std::string developer;       // sent with each cheat of a developer; empty: cheats are switched off
    std::string developerTables; // address of the table server for developers

    static const Keys& Get();
};

} // namespace game
