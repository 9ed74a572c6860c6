#pragma once

#include "client/data/Enumerations.h"

namespace game {

// What a blow is worth between two elements, by PROPERTY_TYPE - 1: [victim][attacker].
inline constexpr float elementFactors[5][5] = {
    {1, 0.8f, 1.2f, 1, 1}, {1.2f, 1, 0.8f, 1, 1}, {0.8f, 1.2f, 1, 1, 1}, {1, 1, 1, 1, 1.2f}, {1, 1, 1, 1.2f, 1}};

inline float elementFactor(PROPERTY_TYPE attacker, PROPERTY_TYPE victim) {
    if (attacker == PROPERTY_TYPE::None || victim == PROPERTY_TYPE::None) return 1;
    return elementFactors[static_cast<int>(victim) - 1][static_cast<int>(attacker) - 1];
}

} // namespace game
