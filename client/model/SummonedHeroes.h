#pragma once

#include <optional>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/Callback.h"

namespace game {

class CharacterInformation;

// New heroes and how the player got them, for the screens that reveal them.
struct SummonedHeroes {
    std::vector<Shared<CharacterInformation>> heroes;
    SUMMON_TYPE type{}; // the next summon that the screen offers is of this type, too
    std::optional<SUMMON_TYPE> cameBy = {}; // how the heroes came; empty: by `type`

    SUMMON_TYPE way() const { return cameBy.value_or(type); }
};

} // namespace game
