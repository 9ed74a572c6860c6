#pragma once

#include <string_view>

#include "client/Hook.h"

namespace game {

// Whether an effect with this name stops a blow that an enemy has announced. The battle's rules answer.
inline Hook<bool(std::string_view effect)> stopsBlows;

} // namespace game
