/*
 * Builds coloured triangle meshes out of sheets, balls, tubes, branches, boxes and single
 * triangles. Each shape except triangle() appends its vertices and triangles and then runs
 * finish(), which turns the triangles outwards, computes the normals and applies the colours of
 * the last paint(). So paint() has to come before a shape. dent(), shade(), grow() and lay() come
 * after it and change the end of the vertex list, from an index that here() returned earlier.
 */
#include "client/places/PlaceShapes.h"

#include <algorithm>
#include <cmath>

namespace game {

// ---- Directions, noise and colours ----

Vector3 aside(float degrees, float far, float up) {
    return {std::sin(degrees * pi / 180) * far, up, std::cos(degrees * pi / 180) * far};
}

// Hashes a grid point to a value from 0 to 1. The unsigned arithmetic wraps around on overflow, so
// negative coordinates work too. The point 0,0 gives exactly 0.
static float chance(int x, int z) {
    uint32_t h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(z) * 668265263u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return static_cast<float>((h ^ (h >> 16)) & 0xFFFF) / 65535.0f;
}

float noise(float x, float z) {
    const float cellX = std::floor(x), cellZ = std::floor(z);
    const int i = static_cast<int>(cellX), k = static_cast<int>(cellZ);
    auto eased = [](float t) { return t * t * (3 - 2 * t); };
    const float u = eased(x - cellX), v = eased(z - cellZ);
    return std::lerp(std::lerp(chance(i, k), chance(i + 1, k), u), std::lerp(chance(i, k + 1), chance(i + 1, k + 1), u),
                     v);
}

float cloud(float x, float z) {
    return 0.5f * noise(x, z) + 0.3f * noise(2.1f * x + 7, 2.1f * z + 3) + 0.2f * noise(4.3f * x + 1, 4.3f * z + 9);
}

float smooth(float from, float to, float value) {
    const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

Color tinted(const char* hex) {
    const auto value = std::strtoul(hex, nullptr, 16);
    auto part = [&](int shift) { return static_cast<float>(value >> shift & 255) / 255.0f; };
    return {part(16), part(8), part(0), 1};
}

// The result is opaque whatever the alphas of both colours are. finish() and grow() use this
// function, so a glow from shade() has to be set after them.
Color mixed(Color from, Color to, float share) {
    const float t = std::clamp(share, 0.0f, 1.0f);
    return {std::lerp(from.r, to.r, t), std::lerp(from.g, to.g, t), std::lerp(from.b, to.b, t), 1};
}

Color dimmed(Color color, float by) { return {color.r * by, color.g * by, color.b * by, color.a}; }

// ---- Normals and colours of a shape ----

void PlaceShapes::finish(size_t firstVertex, size_t firstTriangle, bool hard) {
    Vector3 middle;
    float low = 1e9f, high = -1e9f;
    for (size_t i = firstVertex; i < vertices.size(); i++) {
        middle += vertices[i].place / static_cast<float>(vertices.size() - firstVertex);
        low = std::min(low, vertices[i].place.y);
        high = std::max(high, vertices[i].place.y);
    }
    auto across = [&](size_t i) {
        const Vector3 a = vertices[triangles[i]].place;
        return cross(vertices[triangles[i + 2]].place - a, vertices[triangles[i + 1]].place - a);
    };
    // Sums six times the signed volumes of the tetrahedra between the middle and each triangle.
    // Only the sign counts, so a surface function may run in either direction.
    float volume = 0; // negative: the triangles face inwards
    for (size_t i = firstTriangle; i < triangles.size(); i += 3)
        volume += dot(vertices[triangles[i]].place - middle, across(i));
    // Swapping two corners also reverses what across() returns, so this has to happen before the
    // normals are computed.
    if (volume < 0)
        for (size_t i = firstTriangle; i < triangles.size(); i += 3) std::swap(triangles[i + 1], triangles[i + 2]);

    if (hard) {
        // Gives each triangle three vertices of its own, so that no normal is shared across an
        // edge: a box grows from 8 to 36 vertices. firstVertex stays valid as the start of the
        // shape.
        std::vector<Mesh::Vertex> apart;
        for (size_t i = firstTriangle; i < triangles.size(); i += 3) {
            const Vector3 normal = across(i).normalized();
            for (size_t corner = i; corner < i + 3; corner++) {
                apart.push_back(vertices[triangles[corner]]);
                apart.back().normal = normal;
            }
        }
        vertices.resize(firstVertex);
        for (size_t i = 0; i < apart.size(); i++) triangles[firstTriangle + i] = static_cast<uint32_t>(firstVertex + i);
        vertices.insert(vertices.end(), apart.begin(), apart.end());
    } else {
        // The sums aren't normalized until the loop below, so large triangles weigh more in a
        // shared normal than small ones.
        for (size_t i = firstVertex; i < vertices.size(); i++) vertices[i].normal = {};
        for (size_t i = firstTriangle; i < triangles.size(); i += 3) {
            const Vector3 normal = across(i);
            for (size_t corner = i; corner < i + 3; corner++) vertices[triangles[corner]].normal += normal;
        }
    }
    for (size_t i = firstVertex; i < vertices.size(); i++) {
        Mesh::Vertex& vertex = vertices[i];
        vertex.normal = vertex.normal.normalized();
        const float up = high > low ? (vertex.place.y - low) / (high - low) : 0.5f;
        vertex.color = dimmed(mixed(low_, high_, up), 1 + around(variety_ / 2));
    }
}

// ---- Shapes ----

void PlaceShapes::sheet(int rows, int columns, const Surface& at, bool hard) {
    const size_t firstVertex = vertices.size(), firstTriangle = triangles.size();
    // In a closed sheet, such as a tube, the last column is the first one.
    const bool closes = distance(at(0.5f, 0), at(0.5f, 1)) < 0.0001f;
    // Leaving out the double column lets both sides of the seam share vertices and thus a smooth
    // normal. The test looks at the middle row because the first and last rows of a ball shrink to
    // a point.
    const int width = closes ? columns : columns + 1;
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column < width; column++)
            vertices.push_back({at(static_cast<float>(row) / static_cast<float>(rows),
                                   static_cast<float>(column) / static_cast<float>(columns))});
    auto index = [&](int row, int column) {
        return static_cast<uint32_t>(firstVertex) + static_cast<uint32_t>(row * width + column % width);
    };
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++) {
            const uint32_t a = index(row, column), b = index(row, column + 1), c = index(row + 1, column + 1),
                           d = index(row + 1, column);
            // At a pole of a ball, two corners of the cell coincide, and only the other triangle
            // has an area.
            if (distance(vertices[a].place, vertices[b].place) > 0.0005f) triangles.insert(triangles.end(), {a, b, c});
            if (distance(vertices[c].place, vertices[d].place) > 0.0005f) triangles.insert(triangles.end(), {a, c, d});
        }
    finish(firstVertex, firstTriangle, hard);
}

// `square` sets the roundness: 2 gives an ellipsoid, larger values come closer to a box. With 6,
// the power is 1/3 and a cosine of 0.5 becomes 0.79.
void PlaceShapes::ball(Vector3 at, Vector3 radius, int sides, float square, Quaternion turn, bool hard) {
    auto bent = [power = 2 / square](float v) { return std::copysign(std::pow(std::abs(v), power), v); };
    sheet(
        std::max(4, sides / 2), sides,
        [&](float along, float across) {
            const float height = (along - 0.5f) * pi, angle = across * 2 * pi;
            // In floats, the cosine at a pole is about 4e-8 instead of 0; the power 1/3 would
            // widen it to 0.0035 and leave a hole.
            const float out = along == 0 || along == 1 ? 0 : bent(std::cos(height));
            return at +
                   turn * (Vector3{out * bent(std::sin(angle)), bent(std::sin(height)), -out * bent(std::cos(angle))} *
                           radius);
        },
        hard);
}

// Needs at least one ring. With two rings, the rows 0 to 3 are the centre and edge of the first
// ring, then the edge and centre of the second.
void PlaceShapes::tube(const std::vector<Ring>& rings, int sides, bool hard) {
    const int last = static_cast<int>(rings.size()) + 1; // the first and last row are the centres of the closed ends
    sheet(
        last, sides,
        [&](float along, float across) {
            const int row = static_cast<int>(std::lround(along * static_cast<float>(last)));
            const Ring& ring = rings[static_cast<size_t>(std::clamp(row - 1, 0, last - 2))];
            if (row == 0 || row == last) return ring.at;
            const float angle = across * 2 * pi;
            return ring.at + Vector3{std::sin(angle), 0, std::cos(angle)} * ring.radius;
        },
        hard);
}

// Needs at least two rings. Each ring inherits the sideways direction of the one before, minus its
// part along the new direction, so that the tube bends without twisting.
void PlaceShapes::branch(const std::vector<Ring>& rings, int sides) {
    const int last = static_cast<int>(rings.size()) - 1;
    std::vector<Vector3> sideways;
    for (int i = 0; i <= last; i++) {
        const Vector3 along =
            (rings[static_cast<size_t>(std::min(i + 1, last))].at - rings[static_cast<size_t>(std::max(i - 1, 0))].at)
                .normalized();
        // The first direction must not be parallel to the branch: a nearly upright one starts from
        // x, others from up.
        const Vector3 before = i ? sideways.back() : std::abs(along.y) > 0.9f ? Vector3{1, 0, 0} : Vector3::up();
        sideways.push_back((before - along * dot(before, along)).normalized());
    }
    sheet(last, sides, [&](float along, float across) {
        const auto row = static_cast<size_t>(std::lround(along * static_cast<float>(last)));
        const Vector3 way =
            (rings[std::min<size_t>(row + 1, static_cast<size_t>(last))].at - rings[row ? row - 1 : 0].at).normalized();
        const float angle = across * 2 * pi;
        return rings[row].at +
               (sideways[row] * std::cos(angle) + cross(way, sideways[row]) * std::sin(angle)) * rings[row].radius;
    });
}

void PlaceShapes::box(Vector3 at, Vector3 half, Quaternion turn) {
    const auto firstVertex = static_cast<uint32_t>(vertices.size());
    const size_t firstTriangle = triangles.size();
    // Bits 0, 1 and 2 of the index pick the side along x, y and z: corner 5 lies at +x, -y, +z.
    for (int i = 0; i < 8; i++)
        vertices.push_back(
            {at + turn * (Vector3{i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : -1.0f} * half)});
    constexpr uint32_t faces[][4] = {{0, 2, 3, 1}, {4, 5, 7, 6}, {0, 1, 5, 4},
                                     {2, 6, 7, 3}, {0, 4, 6, 2}, {1, 3, 7, 5}};
    for (auto& [a, b, c, d] : faces)
        for (uint32_t corner : {a, b, c, a, c, d}) triangles.push_back(firstVertex + corner);
    finish(firstVertex, firstTriangle, true);
}

// Keeps the given normal, colours and order of corners, since it doesn't call finish(); paint()
// has no effect here.
void PlaceShapes::triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normal, Color root, Color tip) {
    const auto first = static_cast<uint32_t>(vertices.size());
    vertices.push_back({a, normal, {}, root});
    vertices.push_back({b, normal, {}, root});
    vertices.push_back({c, normal, {}, tip});
    triangles.insert(triangles.end(), {first, first + 1, first + 2});
}

// ---- Changes ----

void PlaceShapes::dent(size_t from, float depth, float fineness) {
    // The shift depends only on the place, so vertices that coincide, as at hard edges, stay
    // together and no gaps open. With a depth of 0.22, x and y move by at most 0.11.
    for (size_t i = from; i < vertices.size(); i++) {
        const Vector3 p = vertices[i].place;
        const float a = cloud(fineness * p.x + 3.1f * p.z + 50, fineness * (p.y + p.z) + 50) - 0.5f;
        const float b = cloud(fineness * p.z + 90, fineness * p.x + 2.3f * p.y + 20) - 0.5f;
        vertices[i].place += Vector3{a, b, a - b} * depth;
    }
}

void PlaceShapes::shade(size_t from, Color by) {
    for (size_t i = from; i < vertices.size(); i++) vertices[i].color = vertices[i].color * by;
}

void PlaceShapes::grow(size_t from, Color moss, float share) {
    for (size_t i = from; i < vertices.size(); i++) {
        Mesh::Vertex& vertex = vertices[i];
        const float patch = cloud(1.7f * vertex.place.x + 20, 1.7f * (vertex.place.z + vertex.place.y));
        // A share of 0.5 starts the moss at 0.6 and completes it at 1. With a patch of 0.5, a
        // level top reaches 1.1 and is covered, while an upright wall stays at 0.5 and bare.
        vertex.color = mixed(vertex.color, dimmed(moss, 0.75f + 0.6f * patch),
                             smooth(1.1f - share, 1.5f - share, 0.6f * vertex.normal.y + patch));
    }
}

void PlaceShapes::lay(size_t from, Vector3 at, Quaternion turn, Vector3 scale) {
    for (size_t i = from; i < vertices.size(); i++) {
        Mesh::Vertex& vertex = vertices[i];
        // Scales first, then turns, then moves. Normals are divided by the scale so that they stay
        // perpendicular to stretched surfaces; no part of the scale may be 0.
        vertex.place = at + turn * (vertex.place * scale);
        vertex.normal =
            (turn * Vector3{vertex.normal.x / scale.x, vertex.normal.y / scale.y, vertex.normal.z / scale.z})
                .normalized();
    }
}

} // namespace game
