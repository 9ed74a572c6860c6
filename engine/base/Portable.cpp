#include "engine/base/Portable.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <numbers>

namespace engine {

static constexpr double pi = std::numbers::pi;

// Returns factors[0] + factors[1] * x + factors[2] * x * x + ...
template <size_t N>
static double series(const double (&factors)[N], double x) {
    double sum = 0;
    for (size_t i = N; i-- > 0;) sum = sum * x + factors[i];
    return sum;
}

// Returns 1 + x / 3 + x * x / 5 + ..., a series for arc tangents and logarithms. It is exact for x from -0.04 to 0.04.
static double oddSeries(double x) {
    return series({1, 1.0 / 3, 1.0 / 5, 1.0 / 7, 1.0 / 9, 1.0 / 11, 1.0 / 13, 1.0 / 15, 1.0 / 17, 1.0 / 19, 1.0 / 21},
                  x);
}

// Returns sin(angle + quarters * pi / 2).
static double sineAfter(int quarters, double angle) {
    int inAngle = 0;
    const double rest = std::remquo(angle, pi / 2, &inAngle); // unlike std::sin, std::remquo is exact on every machine
    const double square = rest * rest;
    quarters += inAngle;
    const double size = quarters & 1
                            ? series({1, -1.0 / 2, 1.0 / 24, -1.0 / 720, 1.0 / 40320, -1.0 / 3628800, 1.0 / 479001600,
                                      -1.0 / 87178291200, 1.0 / 20922789888000},
                                     square)
                            : rest * series({1, -1.0 / 6, 1.0 / 120, -1.0 / 5040, 1.0 / 362880, -1.0 / 39916800,
                                             1.0 / 6227020800, -1.0 / 1307674368000, 1.0 / 355687428096000},
                                            square);
    return quarters & 2 ? -size : size;
}

double sine(double angle) { return sineAfter(0, angle); }
double cosine(double angle) { return sineAfter(1, angle); }

double arcTangent(double y, double x) {
    const double height = std::abs(y), width = std::abs(x);
    if (height == 0 && width == 0) return y;
    double slope = height > width ? width / height : height / width;
    for (int halved = 0; halved < 2; halved++) slope /= 1 + std::sqrt(1 + slope * slope);
    double angle = 4 * slope * oddSeries(-slope * slope);
    if (height > width) angle = pi / 2 - angle;
    if (x < 0) angle = pi - angle;
    return std::copysign(angle, y);
}

static double binaryLogarithm(double value) {
    int exponent = 0;
    double part = std::frexp(value, &exponent);
    if (part < std::numbers::sqrt2 / 2) part *= 2, exponent--;
    const double ratio = (part - 1) / (part + 1);
    return exponent + 2 * ratio * oddSeries(ratio * ratio) / std::numbers::ln2;
}

double power(double base, double exponent) {
    if (base == 0) return exponent > 0 ? 0 : 1;
    const double logarithm = std::clamp(exponent * binaryLogarithm(base), -2000.0, 2000.0);
    const double whole = std::nearbyint(logarithm);
    const double part = series({1, 1, 1.0 / 2, 1.0 / 6, 1.0 / 24, 1.0 / 120, 1.0 / 720, 1.0 / 5040, 1.0 / 40320,
                                1.0 / 362880, 1.0 / 3628800, 1.0 / 39916800, 1.0 / 479001600, 1.0 / 6227020800},
                               (logarithm - whole) * std::numbers::ln2);
    return std::ldexp(part, static_cast<int>(whole));
}

} // namespace engine
