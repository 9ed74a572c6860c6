#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/Callback.h"

namespace game {

class CharacterInformation;

// New heroes and how the player got them, for the screens that reveal them.
struct SummonedHeroes {
    std::vector<Shared<CharacterInformation>> heroes;
    SUMMON_TYPE type{};
};

} // namespace game
