/*
 * Builds the mesh of a figure piece by piece. use() chooses the colour and bones; then tube() and
 * ball() describe a rounded shape as a function, and sheet() samples it on a grid. finish() gives
 * the new piece its normals, colours and bone weights. A head goes through face() instead, which
 * replaces the colours and softens the normals afterwards. A piece is appended to the shared
 * vertices and triangles and reworked there, so it must be finished before the next one begins.
 */
#include "tools/figures/Sculptor.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <tuple>

#include "engine/base/Error.h"

using namespace engine;

static constexpr float pi = std::numbers::pi_v<float>;

int Sculptor::bone(const std::string& name) const {
    for (size_t i = 0; i < bones.size(); i++)
        if (bones[i].name == name) return static_cast<int>(i);
    throw MissingKeyError("there is no bone \"" + name + "\"");
}

// Turns the names into indices at once, so the bones must exist before this call. An unknown name
// throws after the colour and part of the list have already changed.
void Sculptor::use(int strip, std::vector<std::string> names) {
    color = strip;
    followed.clear();
    for (auto& name : names) followed.push_back(bone(name));
}

// The spot lies in the middle of the strip's width: strip 2 gives 2.5 strip widths. `up` is
// clamped, so values outside 0 to 1 stay within the strip.
Vector2 Sculptor::colorSpot(int strip, float up) {
    // Keeps `edge` pixels away from both ends of the strip, so that neighbouring colours don't blend in.
    constexpr float size = Picture, edge = 4;
    return {(static_cast<float>(strip * Strip) + Strip / 2.0f) / size,
            (Face + edge + (Picture - Face - 2 * edge) * std::clamp(up, 0.0f, 1.0f)) / size};
}

// ---- Bones ----

static float distanceTo(const Bone& bone, Vector3 place) {
    Vector3 along = bone.end - bone.at;
    // `length` is the square of the bone's length, which makes `share` the fraction along the
    // bone. A bone without length counts as a point, which avoids a division by zero.
    float length = dot(along, along),
          share = length > 0 ? std::clamp(dot(place - bone.at, along) / length, 0.0f, 1.0f) : 0;
    return distance(place, bone.at + along * share);
}

// Gives a vertex up to four bones, weighted by 1 / distance to the fourth power, so the nearest
// bone dominates but joints still bend softly. If use() has named no bones, the vertex keeps the
// weights it had.
void Sculptor::follow(Mesh::Vertex& vertex) const {
    std::vector<std::pair<float, int>> pulls;
    for (int index : followed) {
        // The added 0.01 avoids a division by zero for a vertex that lies on the bone.
        float far = distanceTo(bones[static_cast<size_t>(index)], vertex.place) + 0.01f;
        pulls.emplace_back(1 / (far * far * far * far), index);
    }
    std::sort(pulls.rbegin(), pulls.rend());
    pulls.resize(std::min<size_t>(pulls.size(), 4));
    // Drops bones about twice as far away as the nearest. With `far` at 0.1, 0.2 and 0.3, the
    // pulls are 10000, 625 and 123; the limit is 600, so two bones stay, with weights 0.94 and
    // 0.06. The strongest pull can't fall below its own limit, so pulls[0] stays in place during
    // the removal.
    std::erase_if(pulls, [&](auto& pull) { return pull.first < pulls[0].first * 0.06f; });
    float sum = 0;
    for (auto& pull : pulls) sum += pull.first;
    for (size_t i = 0; i < pulls.size(); i++) {
        // The index is stored in one byte, so it must be below 256.
        vertex.bones[i] = static_cast<uint8_t>(pulls[i].second);
        vertex.weights[i] = pulls[i].first / sum;
    }
}

// ---- Normals and colours ----

using Place = std::tuple<long, long, long>;
// Rounds a position to steps of 1/20000, so that points computed in different ways, such as the
// two sides of a tube's seam, still compare as equal.
static Place placeOf(const Mesh::Vertex& vertex) {
    const Vector3 p = vertex.place * 20000;
    return {std::lround(p.x), std::lround(p.y), std::lround(p.z)};
}

// Turns the triangles of a piece around if they face inward, which depends on the order in which its surface was
// computed.
static void turnOutward(const std::vector<Mesh::Vertex>& vertices, size_t firstVertex, std::vector<uint32_t>& triangles,
                        size_t firstTriangle) {
    Vector3 middle;
    for (size_t i = firstVertex; i < vertices.size(); i++)
        middle += vertices[i].place / static_cast<float>(vertices.size() - firstVertex);
    // Each triangle adds the signed volume, times six, of the pyramid between it and the middle. A
    // negative sum means that the piece is inside out, and then all its triangles are turned. This
    // works only if they all run the same way round, as surface() makes them.
    double volume = 0;
    for (size_t i = firstTriangle; i < triangles.size(); i += 3) {
        Vector3 a = vertices[triangles[i]].place, b = vertices[triangles[i + 1]].place,
                c = vertices[triangles[i + 2]].place;
        volume += dot(a - middle, cross(c - a, b - a));
    }
    for (size_t i = firstTriangle; i < triangles.size() && volume < 0; i += 3)
        std::swap(triangles[i + 1], triangles[i + 2]);
}

// Returns the normal that is closest to the direction of a triangle. Null if all differ by more than `sharp` degrees.
static Vector3* nearest(std::vector<Vector3>& normals, Vector3 face, float sharp) {
    Vector3* best = nullptr;
    // `most` starts at the cosine of the limit, about 0.643 for 50 degrees, and rises with each
    // better match. The result points into `normals`, so use it before the vector grows.
    float most = std::cos(sharp * pi / 180);
    for (Vector3& normal : normals)
        if (float alike = dot(face, normal) / (face.length() * normal.length()); alike >= most)
            best = &normal, most = alike;
    return best;
}

// Returns the normals at a point where triangles meet. Triangles share a normal if they differ by less than `sharp`
// degrees.
static std::vector<Vector3> sharedNormals(std::vector<Vector3> faces, float sharp) {
    // The largest triangles come first and set the directions, and smaller ones join them. The
    // normals are sums of cross products, whose length grows with the area, so large triangles
    // also count more.
    std::sort(faces.begin(), faces.end(), [](Vector3 a, Vector3 b) { return a.length() > b.length(); });
    std::vector<Vector3> normals;
    for (Vector3 face : faces)
        if (Vector3* normal = nearest(normals, face, sharp)) *normal += face;
        else normals.push_back(face);
    return normals;
}

// Completes the vertices of a new piece with normals, bones and, if `paint` is set, colours. A point with several
// normals gets a vertex for each of them.
void Sculptor::finish(size_t firstVertex, size_t firstTriangle, bool paint) {
    // This must come first, because the normals below follow from the order of the corners.
    turnOutward(vertices, firstVertex, triangles, firstTriangle);
    std::map<Place, std::vector<Vector3>> around;
    std::vector<Vector3> faces;
    std::vector<uint32_t> kept;
    // The lowest and highest points of this piece alone, so that its shading runs over its own
    // height.
    float low = 1e9f, high = -1e9f;
    for (size_t i = firstTriangle; i < triangles.size(); i += 3) {
        uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        Vector3 across = cross(vertices[c].place - vertices[a].place, vertices[b].place - vertices[a].place);
        if (across.length() < 1e-9f) continue; // a triangle without area, at a tip
        kept.insert(kept.end(), {a, b, c});
        faces.push_back(across);
        for (uint32_t corner : {a, b, c}) {
            around[placeOf(vertices[corner])].push_back(across);
            low = std::min(low, vertices[corner].place.y);
            high = std::max(high, vertices[corner].place.y);
        }
    }
    // Replaces the triangle directions at each point with the normals they share. At the corner of
    // a box, three directions 90 degrees apart stay three normals and so lead to three vertices.
    for (auto& [place, normals] : around) normals = sharedNormals(normals, sharp);

    std::vector<Mesh::Vertex> fresh;
    // Maps an old vertex and a normal, rounded to steps of 0.02, to its new vertex, so that
    // triangles with the same normal share it.
    std::map<std::tuple<uint32_t, long, long, long>, uint32_t> known;
    triangles.resize(firstTriangle);
    for (size_t i = 0; i < kept.size(); i++) {
        // Corner i belongs to triangle i / 3. Adding up triangles can turn a shared normal away
        // from one of them by more than `sharp`; that triangle then uses its own direction.
        const Vector3* shared = nearest(around[placeOf(vertices[kept[i]])], faces[i / 3], sharp);
        const Vector3 across = shared ? *shared : faces[i / 3], normal = across / across.length();
        // The new index is already final, since `fresh` later takes the place of the old vertices
        // from firstVertex on.
        auto [entry, isNew] = known.emplace(std::tuple(kept[i], std::lround(normal.x * 50), std::lround(normal.y * 50),
                                                       std::lround(normal.z * 50)),
                                            static_cast<uint32_t>(firstVertex + fresh.size()));
        if (isNew) {
            Mesh::Vertex vertex = vertices[kept[i]];
            vertex.normal = normal;
            if (paint) vertex.uv = colorSpot(color, high > low ? (vertex.place.y - low) / (high - low) : 0.5f);
            follow(vertex);
            fresh.push_back(vertex);
        }
        triangles.push_back(entry->second);
    }
    // The old vertices go only now, because the loop above still copies from them. Those that
    // belonged only to triangles without area disappear here.
    vertices.resize(firstVertex);
    vertices.insert(vertices.end(), fresh.begin(), fresh.end());
}

// ---- Pieces ----

void Sculptor::sheet(int rows, int columns, const Surface& at) { surface(rows, columns, at, true); }

// Samples the surface at (rows + 1) * (columns + 1) points and joins them with two triangles per
// cell. For example, 4 rows and 10 columns give 55 points and 80 triangles, before finish() drops
// those without area. Both counts must be at least 1.
void Sculptor::surface(int rows, int columns, const Surface& at, bool paint) {
    size_t firstVertex = vertices.size(), firstTriangle = triangles.size();
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++) {
            float along = static_cast<float>(row) / static_cast<float>(rows),
                  across = static_cast<float>(column) / static_cast<float>(columns);
            // The texture position holds the place on the grid for now. finish() overwrites it
            // when it paints; otherwise face() reads it.
            vertices.push_back({at(along, across), {}, {across, along}});
        }
    auto width = static_cast<uint32_t>(columns + 1);
    for (uint32_t row = 0; row < static_cast<uint32_t>(rows); row++)
        for (uint32_t column = 0; column + 1 < width; column++) {
            // The corners a, b, c, d go around the cell, and both ways to cut it keep this
            // direction, which turnOutward() relies on. Diagonals of nearly equal length are cut
            // from a to c, so rounding doesn't change the pattern from cell to cell.
            const uint32_t a = static_cast<uint32_t>(firstVertex) + row * width + column;
            const uint32_t b = a + 1, c = b + width, d = a + width;
            const float ac = distance(vertices[a].place, vertices[c].place);
            const float bd = distance(vertices[b].place, vertices[d].place);
            if (bd < 0.98f * ac) // cuts along the shorter diagonal, since the longer one would leave a notch
                triangles.insert(triangles.end(), {a, b, d, b, c, d});
            else triangles.insert(triangles.end(), {a, b, c, a, c, d});
        }
    finish(firstVertex, firstTriangle, paint);
}

void Sculptor::face(int rows, int columns, const Surface& at, Vector3 centre, Vector3 half) {
    size_t first = vertices.size();
    // Without paint, finish() keeps the grid place in `uv`, which tells the halves of the head
    // apart below.
    surface(rows, columns, at, false);
    constexpr float size = Picture, edge = 3;
    for (size_t i = first; i < vertices.size(); i++) {
        Vector3 from = vertices[i].place - centre;
        float x = from.x / half.x, y = from.y / half.y;
        // Behind the ears, the head has the colour at the edge of the face, which is plain skin.
        if (from.z < half.z * 0.05f) x = vertices[i].uv.x < 0.5f ? 1 : -1;
        // Maps -1 to 1 onto the face picture, 3 pixels inside its borders; 0 is its middle.
        auto spot = [&](float share) {
            return (edge + (Face - 2 * edge) * std::clamp(share * 0.5f + 0.5f, 0.0f, 1.0f)) / size;
        };
        vertices[i].uv = {spot(x), spot(y)};
        // At the front of the head, the normals point in nearly the same direction, so that light hardly shades the
        // painted face.
        const float ahead = flatFace * std::clamp(1.6f * from.z / half.z, 0.0f, 1.0f);
        vertices[i].normal = (vertices[i].normal * (1 - ahead) + Vector3{0, 0.22f, 1} * ahead).normalized();
    }
}

// Needs at least two rings, since a cap takes its direction from the last two at its end. `rings`
// is a copy, so filling in the depths doesn't touch the caller's.
void Sculptor::tube(std::vector<Ring> rings, int sides, Vector3 front, int steps) {
    for (Ring& ring : rings)
        if (ring.deep == 0) ring.deep = ring.wide;
    // Returns the rings that close an end, either flat or like half a ball.
    auto closed = [&](const Ring& end, const Ring& before) {
        // A ring of width 0 at the same place closes the end with a flat disc.
        if (flatEnds) return std::vector<Ring>{{end.at, 0, 0, end.square}};
        std::vector<Ring> cap;
        Vector3 out = (end.at - before.at).normalized();
        // For an end with width and depth 0.1, the cap has a ring of 0.071 at a distance of 0.057
        // and a tip at 0.08.
        for (float angle : {45.0f, 90.0f}) {
            float share = std::cos(angle * pi / 180),
                  far = std::sin(angle * pi / 180) * std::min(end.wide, end.deep) * 0.8f;
            cap.push_back({end.at + out * far, end.wide * share, end.deep * share, end.square});
        }
        return cap;
    };
    // An end no wider than this already counts as a point and gets no cap.
    constexpr float point = 0.002f;
    bool roundStart = rings.front().wide > point, roundEnd = rings.back().wide > point;
    std::vector<Ring> all;
    if (steps > 1) { // adds rings on a smooth line through the given ones
        for (size_t i = 0; i + 1 < rings.size(); i++) {
            const Ring &a = rings[i ? i - 1 : 0], &b = rings[i], &c = rings[i + 1],
                       &d = rings[std::min(i + 2, rings.size() - 1)];
            // A Catmull-Rom curve: it gives b at t = 0 and c at t = 1, so it passes through the
            // given rings, while a and d shape the bend. At either end of the tube, the outermost
            // ring stands in for the missing neighbour.
            auto through = [](auto a, auto b, auto c, auto d, float t) {
                return b + ((c - a) * 0.5f) * t + (a - b * 2.5f + c * 2.0f - d * 0.5f) * (t * t) +
                       (b * 1.5f - a * 0.5f - c * 1.5f + d * 0.5f) * (t * t * t);
            };
            for (int step = 0; step < steps; step++) {
                float t = static_cast<float>(step) / static_cast<float>(steps);
                // The curve can swing below zero, which would turn a ring inside out: widths 1, 0,
                // 0, 0 give -0.0625 halfway.
                auto number = [&](float Ring::* part) {
                    return std::max(0.0f, through(a.*part, b.*part, c.*part, d.*part, t));
                };
                all.push_back({through(a.at, b.at, c.at, d.at, t), number(&Ring::wide), number(&Ring::deep),
                               number(&Ring::square)});
            }
        }
        // The loop stops short of t = 1, so the last ring is added here. Three rings with two
        // steps become five.
        all.push_back(rings.back());
    } else {
        all = rings;
    }
    if (roundStart) {
        auto cap = closed(all[0], all[1]);
        // closed() lists its rings from the tube outwards, so at the start they go in reversed,
        // with the tip first.
        all.insert(all.begin(), cap.rbegin(), cap.rend());
    }
    if (roundEnd) {
        auto cap = closed(all[all.size() - 1], all[all.size() - 2]);
        all.insert(all.end(), cap.begin(), cap.end());
    }
    sheet(static_cast<int>(all.size()) - 1, sides, [&](float along, float across) {
        // There is one row per ring, and rounding recovers the exact index from `along`.
        auto index = static_cast<size_t>(std::lround(along * static_cast<float>(all.size() - 1)));
        const Ring& ring = all[index];
        Vector3 up = (all[std::min(index + 1, all.size() - 1)].at - all[index ? index - 1 : 0].at).normalized();
        Vector3 right = cross(up, front).normalized();
        // A tube that runs along `front` has no cross product with it, so a fixed direction is
        // used.
        if (right == Vector3()) right = Vector3::right();
        Vector3 ahead = cross(right, up);
        // The exponent shapes the ring: at 45 degrees, sine and cosine are 0.71 for square 2, 0.84
        // for 4, towards a box, and 0.5 for 1, a diamond. The lower limit of 0.1 avoids a division
        // by zero.
        float angle = across * 2 * pi, s = std::sin(angle), c = std::cos(angle),
              power = 2 / std::max(ring.square, 0.1f);
        // Takes the power of the absolute value and puts the sign back, since a fractional power
        // of a negative number is not a number.
        auto bent = [&](float v) { return std::copysign(std::pow(std::abs(v), power), v); };
        return ring.at + right * (bent(s) * ring.wide) - ahead * (bent(c) * ring.deep); // `across` is 0 at the back
    });
}

void Sculptor::ball(Vector3 at, Vector3 radius, int sides, Quaternion turned, float square) {
    // `square` must be above 0, since no limit applies here.
    float power = 2 / square;
    auto bent = [&](float v) { return std::copysign(std::pow(std::abs(v), power), v); };
    sheet(std::max(4, sides / 4 * 2), sides, [&](float along, float across) {
        float height = (along - 0.5f) * pi, angle = across * 2 * pi, out = bent(std::cos(height));
        // In floating point, the cosine at the poles isn't exactly 0, and a small exponent
        // enlarges the error: for square 4, 0.00000004 becomes 0.0002. An exact 0 lets the
        // triangles meet in one point.
        if (along == 0 || along == 1) out = 0;
        // The radius scales the ball before it is turned, so it applies to the ball's own axes.
        return at +
               turned * (Vector3{out * bent(std::sin(angle)), bent(std::sin(height)), -out * bent(std::cos(angle))} *
                         radius);
    });
}
