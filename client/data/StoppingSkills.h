#pragma once

#include <string_view>

#include "client/Hook.h"

namespace game {

// Whether a status effect, such as "Stun", can stop attacks that monsters announce by an icon. The function is in
// client/battle/blows/BlowStopping.cpp.
inline Hook<bool(std::string_view effect)> stopsBlows;

} // namespace game
