#pragma once

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

// From now on the frame hooks, animation and tasks of this object's components run in physics steps, after the other
// work of a step, so that what the object does is the same at any frame rate. It rests while the game is paused. Its
// children still live in frames. Call it in onCreated.
//
// Within a step, game time and frame time are those of the step, whatever the length of the frame.
void liveInSteps(Object& object);
inline bool livesInSteps(const Object& object) { return object.inSteps_; }
inline double stepTime() { return detail::clocks.step; } // game time at the last physics step

} // namespace engine
