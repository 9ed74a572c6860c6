#pragma once

#include <string_view>

#include "client/Hook.h"

namespace game {

// Whether a status effect, such as "Stun", interrupts an attack that an enemy has announced. Answered by the rules of
// the battle, in client/battle/blows/BlowStopping.cpp.
inline Hook<bool(std::string_view effect)> stopsBlows;

} // namespace game
