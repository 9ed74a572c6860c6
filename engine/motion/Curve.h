#pragma once

#include <optional>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"

namespace engine {

ENUM(CurveEnd, Hold, Repeat, Reflect); // what holds beyond the first and last key

struct CurveKey {
    float time = 0, value = 0;
    std::optional<float> slope = {}; // of a smooth curve at this key; none: as its neighbours ask
};

// A value over time: straight from (0, 0) to (1, 1) unless it says otherwise.
class Curve {
public:
    std::vector<CurveKey> keys{{0, 0}, {1, 1}}; // in order of time; none: always 0
    bool smooth = false;                        // never beyond two neighbouring keys, unless slopes ask for it
    CurveEnd before = CurveEnd::Hold, after = CurveEnd::Hold;

    float at(float time) const;

private:
    float slopeAt(size_t key) const;
};

struct ColorKey {
    float time = 0;
    Color color;
};

// A colour with its alpha over 0 to 1.
class Gradient {
public:
    std::vector<ColorKey> keys{{0, {}}, {1, {}}}; // in order of time; none: white

    Color at(float time) const;
};

} // namespace engine
