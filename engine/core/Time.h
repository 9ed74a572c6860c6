#pragma once

#include <cstdint>

namespace engine {

namespace detail {
struct Clocks { // set by World
    double game = 0, real = 0;
    double step = 0; // game time of the last physics step
    float frameLength = 0, realFrameLength = 0, stepLength = 0.02f;
    uint32_t frame = 0;
};
inline constinit Clocks clocks;
} // namespace detail

// The clocks. Game time and frame time follow the time scale, real time does not.
inline double gameTime() { return detail::clocks.game; } // seconds since the start
inline float frameTime() { return detail::clocks.frameLength; } // length of this frame, 0 while the time scale is 0
inline double realTime() { return detail::clocks.real; } // seconds since the start
inline float realFrameTime() { return detail::clocks.realFrameLength; } // at most 0.1 s for a measured frame
inline uint32_t frameNumber() { return detail::clocks.frame; }
constexpr double clockRounding = 1e-6; // a tolerance: six frames of 0.1 s add up to slightly less than 0.6 s

float timeScale();
void setTimeScale(float scale); // 0 to 5; takes effect in the next frame
inline float stepLength() { return detail::clocks.stepLength; } // game time of a physics step; 0 stops the steps
void setStepLength(float seconds);
// How far the time is between the last physics step (0) and the next one (1), for drawing moving objects smoothly.
float stepShare();

} // namespace engine
