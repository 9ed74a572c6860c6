#pragma once

#include "engine/base/Vector.h"

namespace engine {

// A 4 by 4 matrix, stored by columns. In a product, the right factor is applied first.
struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    float& at(int row, int column) { return m[column * 4 + row]; }
    float at(int row, int column) const { return m[column * 4 + row]; }
    bool operator==(const Matrix&) const = default;
    Matrix operator*(const Matrix& o) const;

    Vector3 point(Vector3 p) const;     // returns the point scaled, rotated and moved, without perspective
    Vector3 direction(Vector3 d) const; // returns the direction scaled and rotated, but not moved
    Vector4 apply(Vector4 v) const;
    Vector3 place() const { return {m[12], m[13], m[14]}; }
    Matrix inverse() const; // the identity if there is no inverse

    static Matrix placed(Vector3 position, Quaternion rotation, Vector3 scale);
};

} // namespace engine
