/*
 * Computes numbers and colours between keys. Both at() methods search for the first key after the
 * given time and mix it with the key before, so the keys must be sorted. A curve can also repeat
 * or reflect beyond its ends, and its smooth form takes its slopes from slopeAt(); a gradient
 * holds its end colours.
 */
#include "engine/motion/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Number.h"
#include "engine/core/Class.h"

namespace engine {

static float folded(float time, float from, float to, CurveEnd end) {
    float length = to - from;
    // Also covers a curve with a single key, whose length of 0 cannot be a divisor.
    if (end == CurveEnd::Hold || length <= 0) return std::clamp(time, from, to);
    // For keys from 0 to 2, time 3.5 is 1.75 passes: Repeat gives 1.5, while Reflect runs the odd
    // pass backwards and gives 0.5.
    float passes = (time - from) / length;
    float whole = std::floor(passes), rest = passes - whole;
    bool backwards = end == CurveEnd::Reflect && std::fmod(whole, 2.0f) != 0;
    return from + length * (backwards ? 1 - rest : rest);
}

float Curve::at(float time) const {
    if (keys.empty()) return 0;
    // NaN fails every comparison, so neither the folding nor the search could place it.
    if (std::isnan(time)) return keys.front().value;
    float from = keys.front().time, to = keys.back().time;
    if (time < from) time = folded(time, from, to, before);
    else if (time > to) time = folded(time, from, to, after);

    auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    // Here a.time <= time < b.time, so the length is above 0 even if other keys share a time.
    const CurveKey &a = next[-1], &b = *next;
    float length = b.time - a.time, t = (time - a.time) / length;
    if (!smooth) return a.value + (b.value - a.value) * t;
    auto index = static_cast<size_t>(next - keys.begin());
    // Cubic Hermite interpolation: it meets both keys with their slopes. The factor `length`
    // converts slopes per unit of time into slopes per unit of t.
    float t2 = t * t, t3 = t2 * t;
    return a.value * (2 * t3 - 3 * t2 + 1) + b.value * (3 * t2 - 2 * t3) +
           length * (slopeAt(index - 1) * (t3 - 2 * t2 + t) + slopeAt(index) * (t3 - t2));
}

// Returns the key's own slope or, without one, the mean slope of both sides. At a peak or valley the slope is 0. Steep
// slopes are reduced, so that the curve does not overshoot the keys.
float Curve::slopeAt(size_t key) const {
    if (keys[key].slope) return *keys[key].slope;
    auto side = [&](size_t left) {
        float length = keys[left + 1].time - keys[left].time;
        return length > 0 ? (keys[left + 1].value - keys[left].value) / length : 0;
    };
    if (key == 0) return side(0);
    if (key + 1 == keys.size()) return side(key - 1);
    float left = side(key - 1), right = side(key);
    if (left * right <= 0) return 0;
    float least = std::min(std::abs(left), std::abs(right));
    // Sides with slopes 1 and 10 have a mean of 5.5, which is cut to 3 * 1 = 3.
    return std::copysign(std::min(std::abs(left + right) / 2, 3 * least), left);
}

Color Gradient::at(float time) const {
    if (keys.empty()) return {};
    auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const ColorKey& key) { return t < key.time; });
    if (next == keys.begin()) return keys.front().color;
    if (next == keys.end()) return keys.back().color;
    return mix(next[-1].color, next->color, (time - next[-1].time) / (next->time - next[-1].time));
}

RECORD(CurveKey) { FIELDS(time, value, slope); }
RECORD(Curve) { FIELDS(keys, smooth, before, after); }
RECORD(ColorKey) { FIELDS(time, color); }
RECORD(Gradient) { FIELDS(keys); }

} // namespace engine
