#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Damage factors between two elements: [victim][attacker], where each index is a PROPERTY_TYPE minus 1.
inline constexpr float elementFactors[5][5] = {
    {1, 0.8f, 1.2f, 1, 1}, {1.2f, 1, 0.8f, 1, 1}, {0.8f, 1.2f, 1, 1, 1}, {1, 1, 1, 1, 1.2f}, {1, 1, 1, 1.2f, 1}};

inline float elementFactor(PROPERTY_TYPE attacker, PROPERTY_TYPE victim) {
    if (attacker == PROPERTY_TYPE::None || victim == PROPERTY_TYPE::None) return 1;
    return elementFactors[static_cast<int>(victim) - 1][static_cast<int>(attacker) - 1];
}

} // namespace game
