#pragma once

#include <optional>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"

namespace engine {

ENUM(CurveEnd, Hold, Repeat, Reflect); // values before the first and after the last key

struct CurveKey {
    float time = 0, value = 0;
    std::optional<float> slope = {}; // for smooth curves; if empty, it is computed from the neighbours
};

// A value over time. The default is a straight line from (0, 0) to (1, 1).
class Curve {
public:
    std::vector<CurveKey> keys{{0, 0}, {1, 1}}; // sorted by time; without keys the value is always 0
    bool smooth = false; // true: a smooth curve instead of straight lines between the keys
    CurveEnd before = CurveEnd::Hold, after = CurveEnd::Hold;

    float at(float time) const;

private:
    float slopeAt(size_t key) const;
};

struct ColorKey {
    float time = 0;
    Color color;
};

// A colour with alpha over a time from 0 to 1.
class Gradient {
public:
    std::vector<ColorKey> keys{{0, {}}, {1, {}}}; // sorted by time; without keys the colour is white

    Color at(float time) const;
};

} // namespace engine
