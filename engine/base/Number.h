#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

// Rounds to the nearest integer, and halves to the even one. NaN gives 0, a number out of range the nearest limit.
int roundToInt(float value);
int roundToInt(double value);
int64_t roundToInt64(double value);
int cutToInt(double value); // rounds toward zero
double roundTo(double value, int decimals);

inline float clamp01(float v) { return v > 0 ? (v < 1 ? v : 1.0f) : 0.0f; } // NaN gives 0
inline float mix(float a, float b, float t) { return a + (b - a) * clamp01(t); }

} // namespace engine
