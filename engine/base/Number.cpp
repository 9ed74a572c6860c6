#include "engine/base/Number.h"

#include <limits>

namespace engine {

// Converts a number and limits it to the range of the integer type. `end` is the first number above this range, since a
// double cannot represent the largest 64-bit integer exactly.
template <class Whole>
static Whole toWhole(double value) {
    constexpr double end = -static_cast<double>(std::numeric_limits<Whole>::min());
    if (std::isnan(value)) return 0;
    if (value >= end) return std::numeric_limits<Whole>::max();
    if (value < -end) return std::numeric_limits<Whole>::min();
    return static_cast<Whole>(value);
}

int roundToInt(float value) { return roundToInt(static_cast<double>(value)); }
int roundToInt(double value) { return toWhole<int>(std::nearbyint(value)); }
int64_t roundToInt64(double value) { return toWhole<int64_t>(std::nearbyint(value)); }
int cutToInt(double value) { return toWhole<int>(value); }

double roundTo(double value, int decimals) {
    static constexpr double powers[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                        1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
    constexpr double largest = std::numeric_limits<double>::max();
    if (std::isnan(value)) return 0;
    if (std::isinf(value)) return value > 0 ? largest : -largest;
    double power = powers[std::clamp(decimals, 0, 15)];
    double scaled = value * power;
    // From 2^52 on, doubles have no decimals that could be rounded.
    if (std::abs(scaled) >= 0x1p52) return value;
    return std::nearbyint(scaled) / power;
}

} // namespace engine
