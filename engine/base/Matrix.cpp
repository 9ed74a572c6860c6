#include "engine/base/Matrix.h"

#include <utility>

namespace engine {

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix product;
    for (int column = 0; column < 4; column++) {
        float sum[4] = {}; // adds up a whole column at once, so that the compiler can use vector instructions
        for (int i = 0; i < 4; i++)
            for (int row = 0; row < 4; row++) sum[row] += at(row, i) * o.at(i, column);
        for (int row = 0; row < 4; row++) product.at(row, column) = sum[row];
    }
    return product;
}

Vector3 Matrix::point(Vector3 p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

Vector3 Matrix::direction(Vector3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Vector4 Matrix::apply(Vector4 v) const {
    Vector4 r;
    r.x = m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w;
    r.y = m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w;
    r.z = m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w;
    r.w = m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w;
    return r;
}

Matrix Matrix::inverse() const {
    double a[4][8] = {};
    for (int row = 0; row < 4; row++) {
        for (int column = 0; column < 4; column++) a[row][column] = at(row, column);
        a[row][4 + row] = 1;
    }
    for (int column = 0; column < 4; column++) {
        int best = column;
        for (int row = column + 1; row < 4; row++)
            if (std::abs(a[row][column]) > std::abs(a[best][column])) best = row;
        if (std::abs(a[best][column]) < 1e-30) return {};
        for (int i = 0; i < 8; i++) std::swap(a[column][i], a[best][i]);
        double pivot = a[column][column];
        for (double& value : a[column]) value /= pivot;
        for (int row = 0; row < 4; row++) {
            double factor = a[row][column];
            if (row == column || factor == 0) continue;
            for (int i = 0; i < 8; i++) a[row][i] -= factor * a[column][i];
        }
    }
    Matrix result;
    for (int row = 0; row < 4; row++)
        for (int column = 0; column < 4; column++) result.at(row, column) = static_cast<float>(a[row][4 + column]);
    return result;
}

Matrix Matrix::placed(Vector3 position, Quaternion q, Vector3 scale) {
    Vector3 x = q * Vector3::right() * scale.x, y = q * Vector3::up() * scale.y, z = q * Vector3::forward() * scale.z;
    Matrix r;
    r.m[0] = x.x, r.m[1] = x.y, r.m[2] = x.z;
    r.m[4] = y.x, r.m[5] = y.y, r.m[6] = y.z;
    r.m[8] = z.x, r.m[9] = z.y, r.m[10] = z.z;
    r.m[12] = position.x, r.m[13] = position.y, r.m[14] = position.z;
    return r;
}

} // namespace engine
