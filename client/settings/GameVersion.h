#pragma once

#include <string>

#include "client/Game.h"

namespace game {

struct GameVersion {
    static constexpr int Major = 6;
    static constexpr int Minor = 27;
    static constexpr int PackageVer = 0;

    static std::string MakeString() {
        return std::to_string(Major) + "." + std::to_string(Minor) + "." + std::to_string(PackageVer);
    }
};

} // namespace game
