#pragma once

#include "engine/core/Time.h"

namespace engine {

// As if the program had been running for so long. The world has to be empty.
inline void setUptime(double days) {
    detail::clocks.game = detail::clocks.step = detail::clocks.real = days * 24 * 3600;
}

} // namespace engine
