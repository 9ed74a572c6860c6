#pragma once

#include <cstdint>

namespace engine {

// The clocks. Game time and frame time follow the time scale, real time does not.
float gameTime(); // seconds since the start
float frameTime(); // length of this frame, 0 while the time scale is 0
float realTime(); // seconds since the start
float realFrameTime(); // at most 0.1 s for a measured frame
uint32_t frameNumber();
double gameTimeExact();
double realTimeExact();
constexpr double clockRounding = 1e-6; // a tolerance: six frames of 0.1 s add up to slightly less than 0.6 s

float timeScale(); // a new value takes effect in the next frame
void setTimeScale(float scale); // 0 to 5
float stepLength(); // game time of a physics step; 0 stops them
void setStepLength(float seconds);
// The part of the next physics step that has passed, from 0 to 1. Use it to draw what moves in steps.
float stepShare();

} // namespace engine
