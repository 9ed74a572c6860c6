#pragma once

#include <cstdint>

namespace engine {

// The clocks. Game time and frame time follow the time scale; real time does not.
float gameTime();      // seconds since the start
float frameTime();     // length of this frame; 0 while the time scale is 0
float realTime();      // true seconds since the start
float realFrameTime(); // at most 0.1 s for a frame that was measured
uint32_t frameNumber();
double gameTimeExact();
double realTimeExact();
constexpr double clockRounding = 1e-6; // six tenths of a second make 0.6 s, though their sum is a little less

float timeScale(); // what is written holds from the next frame on
void setTimeScale(float scale); // 0 to 5
float stepLength(); // game seconds of a physics step; 0: no steps
void setStepLength(float seconds);

} // namespace engine
