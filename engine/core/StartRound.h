#pragma once

namespace engine {

// The round of onStarted calls that is running; 0 if there is none. Round 1 is for components that were waiting, round
// 2 for those that were made in round 1, and so on.
inline int startRound = 0;

} // namespace engine
