#pragma once

#include <array>
#include <cstddef>

#include "client/Game.h"

// Calculations with numbers that a server has sent and that can be invalid.
namespace game {

int added(int a, int b); // if the sum is out of range, returns the highest or lowest int
int share(int value, float rate); // value * rate, rounded

// Returns the list's entry for a member of an enumeration, or null for a value that is no member.
template <class T, std::size_t count, class Enumeration>
T* entryOf(std::array<T, count>& list, Enumeration key) {
    const auto index = static_cast<std::size_t>(key);
    return index < count ? &list[index] : nullptr;
}

} // namespace game
