#pragma once

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

// Updates an object in physics steps instead of frames: from now on, onFrame, onLateFrame, animation and tasks of its
// components run in each step, after onPhysicsStep and contacts. So the object behaves the same at any frame rate, and
// stands still while the time scale is 0. Its children are still updated in frames. Call this in onCreated.
//
// During a step, gameTime() and frameTime() return the time and length of the step.
void liveInSteps(Object& object);
inline bool livesInSteps(const Object& object) { return object.inSteps_; }
inline double stepTime() { return detail::clocks.step; } // game time at the last physics step

} // namespace engine
