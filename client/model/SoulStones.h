#pragma once

#include <array>
#include <optional>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// Returns the index of the element's stones in SummonResourceInformation::soul_stones; empty for the element None.
std::optional<size_t> soulStoneOf(PROPERTY_TYPE element);
bool givesSoulStones(const CharacterInformation& hero);

// What the player gets if he turns heroes into soul stones, and what he pays for it.
struct SoulYield {
    int gold = 0;                // the price
    std::array<int, 5> stones{}; // numbers of stones; soulStoneOf returns the index for an element
};
SoulYield soulYieldOf(const std::vector<Shared<CharacterInformation>>& heroes);

} // namespace game
