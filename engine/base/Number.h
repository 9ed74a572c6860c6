#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

// Rounds to the nearest integer. If two integers are equally near, returns the even one: both 1.5 and 2.5 give 2. NaN
// gives 0, and a number out of range gives the smallest or largest integer.
int roundToInt(float value);
int roundToInt(double value);
int64_t roundToInt64(double value);
int cutToInt(double value); // rounds toward zero
double roundTo(double value, int decimals);

inline float clamp01(float v) { return v > 0 ? (v < 1 ? v : 1.0f) : 0.0f; } // NaN gives 0
inline float mix(float a, float b, float t) { return a + (b - a) * clamp01(t); }

} // namespace engine
