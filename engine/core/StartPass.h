#pragma once

namespace engine {

// The current pass of World::startPending, which calls onStarted; 0 outside of this function. Pass 1 starts the
// components that have been waiting, pass 2 the components that were made in pass 1, and so on.
inline int startPass = 0;

} // namespace engine
