#pragma once

#include "engine/core/Time.h"

namespace engine {

// Sets all clocks as if the program had been running for the given time. The world has to be empty.
inline void setUptime(double days) {
    detail::clocks.game = detail::clocks.step = detail::clocks.real = days * 24 * 3600;
}

} // namespace engine
