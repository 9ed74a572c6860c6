#pragma once

namespace engine {

// While onStarted is called: 1 for components that were there, 2 for those that they have made, and so on. Otherwise 0.
inline int startRound = 0;

} // namespace engine
