/*
 * Draws random numbers from gameRandom(), holds the separate generator behind rng(), and offers
 * helpers for rounding, easing and geometry that keep no state.
 */
#include "client/data/UtilRandom.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/base/Portable.h"
#include "engine/widgets/DebugOverlay.h"

bool game::passes(float rate) { return UtilFunctions::GetRand() <= rate; }

namespace game::UtilFunctions {

float GetRand() { return gameRandom().unit(); }

Random& rng() {
    static Random own;
    return own;
}

float StepValue(float v, float step) {
    // A step of 0 would divide by zero. With step 10, 14 becomes 10, and the tie 15 goes up to 20.
    if (step == 0) return v;
    float below = std::floor(v / step) * step, above = std::ceil(v / step) * step;
    return std::abs(below - v) < std::abs(above - v) ? below : above;
}

float SinFactor(float v) { return static_cast<float>(sine(clamp01(v) * 3.14159265f * 0.5f)); }

bool LinePlaneIntersection(Vector3& intersection, Vector3 linePoint, Vector3 lineDir, Vector3 planeNormal,
                           Vector3 planePoint) {
    intersection = {};
    float slope = dot(lineDir, planeNormal);
    if (slope == 0) return false;
    float length = dot(planePoint - linePoint, planeNormal) / slope;
    intersection = linePoint + lineDir.normalized() * length;
    return true;
}

Vector3 LimitRange(float radius, Vector3 position, Vector3 other) {
    // Heights are dropped before measuring, so only the distance on the ground counts. Within the
    // radius, `other` comes back with its height.
    Vector3 from{position.x, 0, position.z}, to{other.x, 0, other.z};
    return distance(from, to) > radius ? from + (to - from).normalized() * radius : other;
}

bool SightOfView(float angle, Vector3 forward, Vector3 position, Vector3 other, float range) {
    if (distance(position, other) > range) return false;
    // `angle` is the largest deviation from `forward` to any side, so it is half of the whole
    // opening.
    return angle >= arcCosine(dot(forward.normalized(), (other - position).normalized()));
}

void DrawGizmoArc(Vector3 pos, Vector3 forward, float SkillDegree, float SkillRadius) {
    const float half = SkillDegree / 2;
    auto edge = [&](float degrees) { return pos + Quaternion::euler(0, degrees, 0) * forward * SkillRadius; };
    if (SkillDegree < 360) {
        DebugOverlay::line(pos, edge(-half));
        DebugOverlay::line(pos, edge(half));
    }
    Vector3 last = edge(-half);
    // Chords of 10 degrees approximate the arc. For 45 degrees they end at 17.5, and the line
    // after the loop closes the rest to 22.5.
    for (float at = -half; at <= half; at += 10) {
        DebugOverlay::line(last, edge(at));
        last = edge(at);
    }
    DebugOverlay::line(last, edge(half));
}

} // namespace game::UtilFunctions
