#pragma once

#include <array>
#include <optional>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// The place of an element in `soul_stones` of the player's summoning resources; empty for a hero without an element.
std::optional<size_t> soulStoneOf(PROPERTY_TYPE element);
bool givesSoulStones(const CharacterInformation& hero); // false: he and the gold would be gone for nothing

// What heroes leave behind who are turned into soul stones, and what that costs.
struct SoulYield {
    int gold = 0;                // the price
    std::array<int, 5> stones{}; // in the order of `soul_stones`
};
SoulYield soulYieldOf(const std::vector<Shared<CharacterInformation>>& heroes); // throws if a rank has no row

} // namespace game
