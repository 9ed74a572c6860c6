#pragma once

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

// Makes an object live in physics steps: from now on, the frame hooks, animation and tasks of its components run in
// each step, after onPhysicsStep and contacts. What the object does is then the same at any frame rate, and it rests
// while the time scale is 0. Its children still live in frames. Call this in onCreated.
//
// During a step, gameTime() and frameTime() return the time and length of the step.
void liveInSteps(Object& object);
inline bool livesInSteps(const Object& object) { return object.inSteps_; }
inline double stepTime() { return detail::clocks.step; } // game time at the last physics step

} // namespace engine
