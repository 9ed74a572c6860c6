#pragma once

#include <array>
#include <cstddef>

#include "client/Game.h"

// Arithmetic on records of other players, which may hold anything: sums stop at the limits, unknown values count as none.
namespace game {

int added(int a, int b); // stops at the limits of int
int share(int value, float rate); // value * rate, rounded

// The entry of a list by enumeration, or null for a value without a name.
template <class T, std::size_t count, class Enumeration>
T* entryOf(std::array<T, count>& list, Enumeration key) {
    const auto index = static_cast<std::size_t>(key);
    return index < count ? &list[index] : nullptr;
}

} // namespace game
