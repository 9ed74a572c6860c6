#include "engine/base/Vector.h"

#include <algorithm>
#include <numbers>

#include "engine/base/Number.h"
#include "engine/base/Portable.h"
#include "engine/base/Random.h"

namespace engine {

constexpr float Shortest = 0.00001f;
constexpr float DegreesToRadians = std::numbers::pi_v<float> / 180;

// Returns the sine of an angle from its cosine, or the cosine from its sine.
static double otherSide(double side) { return std::sqrt(1 - side * side); }
static float directionOf(double y, double x) { return static_cast<float>(arcTangent(y, x) * (180 / std::numbers::pi)); }

Vector2 Vector2::normalized() const {
    float size = length();
    return size < Shortest ? Vector2{} : *this / size;
}

Vector3 Vector3::normalized() const {
    float size = length();
    return size < Shortest ? Vector3{} : *this / size;
}

// ---- Quaternion ----

static float dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

Quaternion Quaternion::normalized() const {
    float size = std::sqrt(dot(*this, *this));
    if (size < Shortest) return {};
    return {x / size, y / size, z / size, w / size};
}

Quaternion Quaternion::operator*(Quaternion o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(Vector3 v) const {
    Vector3 axis{x, y, z};
    Vector3 turned = cross(axis, v) * 2;
    return v + turned * w + cross(axis, turned);
}

Quaternion Quaternion::inverse() const {
    float size = dot(*this, *this);
    if (size == 0) return {};
    return {-x / size, -y / size, -z / size, w / size};
}

float Quaternion::yaw() const {
    Vector3 ahead = *this * Vector3::forward();
    if (Vector2{ahead.x, ahead.z}.length() > 0.000002f) return directionOf(ahead.x, ahead.z);
    // If the rotation points straight up or down, its right axis gives the heading.
    Vector3 side = *this * Vector3::right();
    return directionOf(-side.z, side.x);
}

Vector3 Quaternion::euler() const {
    Vector3 ahead = *this * Vector3::forward();
    float pitch = directionOf(-ahead.y, Vector2{ahead.x, ahead.z}.length());
    float heading = yaw();
    // The rotation that remains after pitch and heading is the roll. If the pitch is steep, the heading is inexact, and
    // the roll makes up for this.
    Quaternion rest = euler(pitch, heading, 0).inverse() * *this;
    float roll = 2 * directionOf(rest.z, rest.w);
    return {pitch, heading, roll > 180 ? roll - 360 : roll < -180 ? roll + 360 : roll};
}

Quaternion Quaternion::euler(Vector3 degrees) {
    return around(Vector3::up(), degrees.y) * around(Vector3::right(), degrees.x) *
           around(Vector3::forward(), degrees.z);
}

Quaternion Quaternion::around(Vector3 axis, float degrees) {
    Vector3 unit = axis.normalized();
    if (unit == Vector3{}) return {};
    float half = degrees * DegreesToRadians / 2;
    auto part = static_cast<float>(sine(half));
    return {unit.x * part, unit.y * part, unit.z * part, static_cast<float>(cosine(half))};
}

Quaternion Quaternion::looking(Vector3 along, Vector3 up) {
    Vector3 ahead = along.normalized();
    if (ahead == Vector3{}) return {};
    Vector3 side = cross(up.normalized(), ahead).normalized();
    if (side == Vector3{}) side = cross(Vector3::up(), ahead).normalized();
    if (side == Vector3{}) side = Vector3::right();
    Vector3 top = cross(ahead, side);
    // Converts the axes to a quaternion. The largest component is calculated first, since the others are divided by it.
    float traces[] = {side.x - top.y - ahead.z, top.y - side.x - ahead.z, ahead.z - side.x - top.y,
                      side.x + top.y + ahead.z};
    auto largest = std::max_element(traces, traces + 4) - traces;
    float part = std::sqrt(1 + traces[largest]) / 2;
    float f = 1 / (4 * part);
    float xy = (side.y + top.x) * f, xz = (side.z + ahead.x) * f, yz = (top.z + ahead.y) * f;
    float wx = (top.z - ahead.y) * f, wy = (ahead.x - side.z) * f, wz = (side.y - top.x) * f;
    switch (largest) {
        case 0: return {part, xy, xz, wx};
        case 1: return {xy, part, yz, wy};
        case 2: return {xz, yz, part, wz};
        default: return {wx, wy, wz, part};
    }
}

// ---- Interpolation ----

Vector2 mix(Vector2 a, Vector2 b, float share) { return a + (b - a) * clamp01(share); }
Vector3 mix(Vector3 a, Vector3 b, float share) { return a + (b - a) * clamp01(share); }

Color mix(Color a, Color b, float share) {
    return {mix(a.r, b.r, share), mix(a.g, b.g, share), mix(a.b, b.b, share), mix(a.a, b.a, share)};
}

static Quaternion weighted(Quaternion a, float weightA, Quaternion b, float weightB) {
    const Quaternion sum{a.x * weightA + b.x * weightB, a.y * weightA + b.y * weightB, a.z * weightA + b.z * weightB,
                         a.w * weightA + b.w * weightB};
    return sum.normalized();
}

Quaternion mix(Quaternion a, Quaternion b, float share) {
    share = clamp01(share);
    return weighted(a, 1 - share, b, dot(a, b) < 0 ? -share : share);
}

Quaternion slerp(Quaternion a, Quaternion b, float share) {
    share = clamp01(share);
    float cosine = dot(a, b);
    float sign = cosine < 0 ? -1.0f : 1.0f;
    cosine *= sign;
    if (cosine > 0.9995f) return mix(a, b, share); // at such small angles, the two sines below are almost 0
    const double arc = arcTangent(otherSide(cosine), cosine);
    return weighted(a, static_cast<float>(sine((1 - share) * arc)), b, sign * static_cast<float>(sine(share * arc)));
}

// ---- Angles ----

float arcCosine(float cosine) {
    const double side = std::clamp(cosine, -1.0f, 1.0f);
    return directionOf(otherSide(side), side);
}
float arcSine(float sine) {
    const double side = std::clamp(sine, -1.0f, 1.0f);
    return directionOf(side, otherSide(side));
}

float angleBetween(Vector3 a, Vector3 b) {
    // Uses an arc tangent, since an arc cosine is inexact for small angles.
    Vector3 from = a.normalized(), to = b.normalized();
    return directionOf(cross(from, to).length(), dot(from, to));
}

Quaternion randomRotation(Random& from) {
    // Evenly distributed rotations need points in the four-dimensional unit ball. Points outside of it are replaced.
    for (;;) {
        Quaternion q{from.range(-1.0f, 1.0f), from.range(-1.0f, 1.0f), from.range(-1.0f, 1.0f),
                     from.range(-1.0f, 1.0f)};
        float size = dot(q, q);
        if (size > 0.01f && size <= 1) return q.normalized();
    }
}

} // namespace engine
