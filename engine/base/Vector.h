#pragma once

#include <cmath>

namespace engine {

// The world is left-handed: x right, y up, z forward. Yaw 90 degrees faces +x. Angles are in degrees.
struct Vector2 {
    float x = 0, y = 0;

    constexpr bool operator==(const Vector2&) const = default;
    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    float length() const { return std::sqrt(x * x + y * y); }
    Vector2 normalized() const;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; } // component by component
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    Vector3& operator*=(float f) { return *this = *this * f; }
    float length() const { return std::sqrt(x * x + y * y + z * z); }
    Vector3 normalized() const; // gives zero for vectors shorter than 0.00001
    Vector2 xy() const { return {x, y}; }

    static constexpr Vector3 right() { return {1, 0, 0}; }
    static constexpr Vector3 up() { return {0, 1, 0}; }
    static constexpr Vector3 forward() { return {0, 0, 1}; }
    static constexpr Vector3 one() { return {1, 1, 1}; }
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
};

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    constexpr bool operator==(const Quaternion&) const = default;
    Quaternion operator*(Quaternion o) const; // the right factor is applied first
    Vector3 operator*(Vector3 v) const;
    Quaternion inverse() const;
    Quaternion normalized() const; // scales to length 1: in repeated products, rounding errors add up
    Vector3 euler() const; // degrees around x, y and z, each -180 to 180; euler(q.euler()) is the same rotation as q
    float yaw() const;     // direction of forward() in degrees, from -180 to 180: 0 is +z, 90 is +x

    static Quaternion euler(Vector3 degrees); // turns around z first, then x, then y
    static Quaternion euler(float x, float y, float z) { return euler(Vector3{x, y, z}); }
    static Quaternion around(Vector3 axis, float degrees); // 90 degrees around up(): forward() becomes right()
    // Turns forward() to `along`, and up() as close to `up` as possible. Turns nothing if `along` is zero.
    static Quaternion looking(Vector3 along, Vector3 up = Vector3::up());
};

constexpr float dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float distance(Vector2 a, Vector2 b) { return (a - b).length(); }
inline float distance(Vector3 a, Vector3 b) { return (a - b).length(); }

// Interpolates from a (share 0) to b (share 1). A share below 0 counts as 0, one above 1 as 1.
Vector2 mix(Vector2 a, Vector2 b, float share);
Vector3 mix(Vector3 a, Vector3 b, float share);
Color mix(Color a, Color b, float share);
Quaternion mix(Quaternion a, Quaternion b, float share); // takes the shorter rotation; returns a unit quaternion
Quaternion slerp(Quaternion a, Quaternion b, float share);

// Angles are in degrees. arcCosine and arcSine limit their argument to the range from -1 to 1.
float arcCosine(float cosine);
float arcSine(float sine);
float angleBetween(Vector3 a, Vector3 b);

class Random;
Quaternion randomRotation(Random& from);

} // namespace engine
