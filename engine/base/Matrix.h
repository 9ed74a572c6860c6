#pragma once

#include "engine/base/Vector.h"

namespace engine {

// Four columns of four; points are columns, so the right factor acts first.
struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    float& at(int row, int column) { return m[column * 4 + row]; }
    float at(int row, int column) const { return m[column * 4 + row]; }
    bool operator==(const Matrix&) const = default;
    Matrix operator*(const Matrix& o) const;

    Vector3 point(Vector3 p) const;     // without perspective
    Vector3 direction(Vector3 d) const; // turned and scaled, not moved
    Vector4 apply(Vector4 v) const;
    Vector3 place() const { return {m[12], m[13], m[14]}; }
    Matrix inverse() const; // one that cannot be inverted gives the unit matrix

    static Matrix placed(Vector3 position, Quaternion rotation, Vector3 scale);
};

} // namespace engine
