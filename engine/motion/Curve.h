#pragma once

#include <optional>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"

namespace engine {

ENUM(CurveEnd, Hold, Repeat, Reflect); // values before the first and after the last key

struct CurveKey {
    float time = 0, value = 0;
    std::optional<float> slope = {}; // of a smooth curve at this key; computed from the neighbours if empty
};

// A value over time. The default is a straight line from (0, 0) to (1, 1).
class Curve {
public:
    std::vector<CurveKey> keys{{0, 0}, {1, 1}}; // by time; always 0 without keys
    bool smooth = false; // stays between neighbouring keys, unless they set a slope
    CurveEnd before = CurveEnd::Hold, after = CurveEnd::Hold;

    float at(float time) const;

private:
    float slopeAt(size_t key) const;
};

struct ColorKey {
    float time = 0;
    Color color;
};

// A colour with alpha over time, from 0 to 1.
class Gradient {
public:
    std::vector<ColorKey> keys{{0, {}}, {1, {}}}; // by time; white without keys

    Color at(float time) const;
};

} // namespace engine
