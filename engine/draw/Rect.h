#pragma once

#include <algorithm>

#include "engine/base/Vector.h"

namespace engine {

// x and y are the lower left corner; y grows upwards.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr bool operator==(const Rect&) const = default;
    constexpr float right() const { return x + width; }
    constexpr float top() const { return y + height; }
    constexpr Vector2 centre() const { return {x + width / 2, y + height / 2}; }
    constexpr bool contains(Vector2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
    constexpr bool meets(const Rect& o) const { return x < o.right() && o.x < right() && y < o.top() && o.y < top(); }
    constexpr Rect grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    Rect around(const Rect& o) const { // the smallest rectangle that contains both
        float l = std::min(x, o.x), b = std::min(y, o.y);
        return {l, b, std::max(right(), o.right()) - l, std::max(top(), o.top()) - b};
    }
};

struct Border {
    float left = 0, right = 0, lower = 0, upper = 0;
    constexpr bool operator==(const Border&) const = default;
};

} // namespace engine
