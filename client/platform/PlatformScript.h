#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// What the game asks of the device beyond what the engine knows of every machine.
class PlatformScript {
public:
    static inline std::string AccountName; // of the device's owner; nothing sets it on machines without one

    static std::string PushToken();          // empty: this device takes no push messages
    static std::string GetInstallReferrer(); // who led the player here; mostly empty
};

} // namespace game
