#pragma once

#include <cstdint>

namespace engine {

namespace detail {
struct Clocks { // updated by the main loop in World.cpp
    double game = 0, real = 0;
    double step = 0; // game time of the last physics step
    float frameLength = 0, realFrameLength = 0, stepLength = 0.02f;
    uint32_t frame = 0;
};
inline constinit Clocks clocks;
} // namespace detail

// Game time and frame time are multiplied by the time scale, for example in slow motion. Real time is not.
inline double gameTime() { return detail::clocks.game; } // seconds since the start
inline float frameTime() { return detail::clocks.frameLength; } // length of this frame, 0 while the time scale is 0
inline double realTime() { return detail::clocks.real; } // seconds since the start
inline float realFrameTime() { return detail::clocks.realFrameLength; } // at most 0.1 s for a measured frame
inline uint32_t frameNumber() { return detail::clocks.frame; }
constexpr double clockRounding = 1e-6; // tolerance: eight frames of 0.1 s add up to slightly less than 0.8 s

float timeScale();
void setTimeScale(float scale); // limited to 0 to 5; applies from the next frame on
inline float stepLength() { return detail::clocks.stepLength; } // game time of a physics step; 0 stops the steps
void setStepLength(float seconds);
// Returns how much of the time between two physics steps has passed, from 0 to 1, to draw moving objects smoothly.
float stepShare();

} // namespace engine
