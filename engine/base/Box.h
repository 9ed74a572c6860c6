#pragma once

#include <algorithm>
#include <optional>

#include "engine/base/Matrix.h"

namespace engine {

struct Ray {
    Vector3 from;
    Vector3 along; // a unit vector
    Vector3 at(float distance) const { return from + along * distance; }
};

// An axis-aligned box from its lowest to its highest corner.
struct Box {
    Vector3 low, high;

    static Box around(Vector3 centre, Vector3 size) { return {centre - size / 2, centre + size / 2}; }
    constexpr bool operator==(const Box&) const = default;
    Vector3 centre() const { return (low + high) / 2; }
    Vector3 size() const { return high - low; }
    Box with(const Box& o) const { // the smallest box around this box and `o`
        return {{std::min(low.x, o.low.x), std::min(low.y, o.low.y), std::min(low.z, o.low.z)},
                {std::max(high.x, o.high.x), std::max(high.y, o.high.y), std::max(high.z, o.high.z)}};
    }
    Box with(Vector3 point) const { return with(Box{point, point}); }
    bool meets(const Box& o) const {
        return low.x <= o.high.x && o.low.x <= high.x && low.y <= o.high.y && o.low.y <= high.y && low.z <= o.high.z &&
               o.low.z <= high.z;
    }
    Box moved(const Matrix& by) const; // the axis-aligned box around the transformed box
    std::optional<float> hit(const Ray& ray) const; // distance along the ray; 0 if it starts inside, null if it misses
};

} // namespace engine
