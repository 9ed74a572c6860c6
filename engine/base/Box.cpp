/*
 * Transforms a box and intersects it with a ray, axis by axis.
 */
#include "engine/base/Box.h"

#include <cmath>
#include <limits>

namespace engine {

Box Box::moved(const Matrix& by) const {
    // Absolute matrix entries add up the farthest reach on each axis: half sizes of 1 and 2,
    // turned by 90 degrees around z, become 2 and 1.
    Vector3 middle = by.point(centre()), half = size() / 2, reach;
    float* to[] = {&reach.x, &reach.y, &reach.z};
    for (int row = 0; row < 3; row++)
        *to[row] =
            std::abs(by.at(row, 0)) * half.x + std::abs(by.at(row, 1)) * half.y + std::abs(by.at(row, 2)) * half.z;
    return {middle - reach, middle + reach};
}

std::optional<float> Box::hit(const Ray& ray) const {
    // Starting at 0 ignores what lies behind the ray's start.
    float enter = 0, leave = std::numeric_limits<float>::infinity();
    const float from[] = {ray.from.x, ray.from.y, ray.from.z}, along[] = {ray.along.x, ray.along.y, ray.along.z};
    const float lows[] = {low.x, low.y, low.z}, highs[] = {high.x, high.y, high.z};
    for (int i = 0; i < 3; i++) {
        // A ray parallel to these two faces never crosses them, and the division below would fail.
        if (along[i] == 0) {
            if (from[i] < lows[i] || from[i] > highs[i]) return std::nullopt;
            continue;
        }
        float a = (lows[i] - from[i]) / along[i], b = (highs[i] - from[i]) / along[i];
        // Sorting a and b covers rays in the negative direction.
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

} // namespace engine
