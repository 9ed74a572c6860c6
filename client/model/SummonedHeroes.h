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
    SUMMON_TYPE type{}; // the summon that the screen offers next
    std::optional<SUMMON_TYPE> cameBy = {}; // the summon that brought `heroes`; empty: `type`

    SUMMON_TYPE way() const { return cameBy.value_or(type); }
};

} // namespace game
