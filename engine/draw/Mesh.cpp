/*
 * Holds a mesh as vertices, triangles, parts and bones, and turns it into GPU buffers when they
 * are asked for. set() replaces the shape and drops the bones, so setBones() has to come after it.
 * set() and smooth() only mark the buffers as stale, and the next geometry() refills them. The
 * rest builds simple shapes from quads, rings and discs, passes them to set(), and registers a
 * loader that picks one by the text of a mesh asset.
 */
#include "engine/draw/Mesh.h"

#include <cmath>
#include <cstring>
#include <numbers>

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"

namespace engine {

// The order and sizes match GpuVertex in geometry(), so change both together.
Mesh::Mesh(std::string name)
    : Asset(std::move(name)),
      geometry_({{Attribute::Position, 3},
                 {Attribute::Normal, 3},
                 {Attribute::Uv, 2},
                 {Attribute::Color, 4, VertexPart::Kind::Share},
                 {Attribute::Joints, 4, VertexPart::Kind::Byte},
                 {Attribute::Weights, 4, VertexPart::Kind::Share}}) {}

void Mesh::set(std::vector<Vertex> vertices, std::vector<uint32_t> triangles, std::vector<Part> parts) {
    // Checked before the first move, so a bad index throws and leaves the mesh as it was. With 4
    // vertices, 3 is the highest index allowed.
    for (uint32_t corner : triangles)
        if (corner >= vertices.size()) throw IndexError("\"" + name() + "\": a triangle refers to a missing vertex");
    vertices_ = std::move(vertices);
    triangles_ = std::move(triangles);
    parts_ = parts.empty() ? std::vector<Part>{{}} : std::move(parts);
    bones_.clear();
    bounds_ = vertices_.empty() ? Box() : Box{vertices_[0].place, vertices_[0].place};
    for (const Vertex& vertex : vertices_) bounds_ = bounds_.with(vertex.place);
    stale = true;
}

void Mesh::setBones(std::vector<Bone> bones) {
    if (bones.size() > MostBones)
        throw RangeError("\"" + name() + "\" has " + std::to_string(bones.size()) + " bones, more than " +
                         std::to_string(MostBones));
    bones_ = std::move(bones);
    // The first vertex of a bone starts its box and later ones widen it. A bone that moves no
    // vertex keeps the reach it came with.
    std::vector<bool> begun(bones_.size());
    for (const Vertex& vertex : vertices_)
        for (size_t i = 0; i < 4; i++) {
            size_t index = vertex.bones[i];
            // Slight influences don't widen the box: with weights 0.97 and 0.03, only the first
            // bone's reach grows. Indices beyond the list are skipped.
            if (vertex.weights[i] < 0.05f || index >= bones_.size()) continue;
            Vector3 place = bones_[index].toBone.point(vertex.place);
            bones_[index].reach = begun[index] ? bones_[index].reach.with(place) : Box{place, place};
            begun[index] = true;
        }
}

// Averages over triangles that share a vertex by index. Vertices at the same place but with
// different indices stay separate, so the cube's edges remain sharp.
void Mesh::smooth() {
    for (Vertex& vertex : vertices_) vertex.normal = {};
    for (size_t i = 0; i + 2 < triangles_.size(); i += 3) {
        Vertex &a = vertices_[triangles_[i]], &b = vertices_[triangles_[i + 1]], &c = vertices_[triangles_[i + 2]];
        // The length of the cross product is twice the triangle's area, so that large triangles count more.
        Vector3 across = cross(c.place - a.place, b.place - a.place);
        // For corners 0, 1, 2 of makeSquare(), across is (0, 0, -1), like the normals given there.
        // Reversing the corners would flip it.
        a.normal += across;
        b.normal += across;
        c.normal += across;
    }
    for (Vertex& vertex : vertices_) vertex.normal = vertex.normal.normalized();
    stale = true;
}

const Geometry& Mesh::geometry() const {
    if (!stale) return geometry_;
    stale = false;
    struct GpuVertex {
        Vector3 place, normal;
        Vector2 uv;
        uint8_t color[4], bones[4], weights[4];
    };
    // Clamps before scaling, because a larger value would not fit a byte: 0.5 becomes 128, and 1.5
    // becomes 255.
    auto byte = [](float share) {
        return static_cast<uint8_t>(std::lround(std::min(std::max(share, 0.0f), 1.0f) * 255));
    };
    std::vector<GpuVertex> list;
    list.reserve(vertices_.size());
    for (const Vertex& v : vertices_) {
        GpuVertex& to = list.emplace_back(GpuVertex{
            v.place, v.normal, v.uv, {byte(v.color.r), byte(v.color.g), byte(v.color.b), byte(v.color.a)}, {}, {}});
        std::memcpy(to.bones, v.bones.data(), 4);
        for (size_t i = 0; i < 4; i++) to.weights[i] = byte(v.weights[i]);
    }
    geometry_.setVertices(list);
    geometry_.setIndices(triangles_);
    return geometry_;
}

// ---- Simple shapes ----

namespace {

using Vertex = Mesh::Vertex;

void addQuad(std::vector<uint32_t>& triangles, uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    triangles.insert(triangles.end(), {a, b, c, a, c, d});
}

void makeSquare(Mesh& mesh) {
    mesh.set({{{-0.5f, -0.5f, 0}, {0, 0, -1}, {0, 0}},
              {{0.5f, -0.5f, 0}, {0, 0, -1}, {1, 0}},
              {{0.5f, 0.5f, 0}, {0, 0, -1}, {1, 1}},
              {{-0.5f, 0.5f, 0}, {0, 0, -1}, {0, 1}}},
             {0, 1, 2, 0, 2, 3});
}

void makeCube(Mesh& mesh) {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    // Turns the side at z = -0.5 into each of the six. They share no vertices, which makes 24,
    // because each side needs its own normals.
    for (Vector3 turn : {Vector3{0, 0, 0}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {-90, 0, 0}}) {
        auto first = static_cast<uint32_t>(vertices.size());
        Quaternion side = Quaternion::euler(turn);
        for (Vector2 corner : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}})
            vertices.push_back(
                {side * Vector3{corner.x - 0.5f, corner.y - 0.5f, -0.5f}, side * Vector3{0, 0, -1}, corner});
        addQuad(triangles, first, first + 1, first + 2, first + 3);
    }
    mesh.set(std::move(vertices), std::move(triangles));
}

// Adds a surface of revolution, ring by ring from the lowest. `at` returns the vertex for a height of 0..1 and an
// angle.
void addRings(std::vector<Vertex>& vertices, std::vector<uint32_t>& triangles, int rings, int sides,
              Vertex (*at)(float up, float angle)) {
    // Both loops include their end. The last vertex of a ring lies where the first does but has u
    // = 1 instead of 0, so the texture doesn't run backwards across the last side.
    for (int ring = 0; ring <= rings; ring++)
        for (int side = 0; side <= sides; side++) {
            float up = static_cast<float>(ring) / static_cast<float>(rings),
                  round = static_cast<float>(side) / static_cast<float>(sides);
            vertices.push_back(at(up, round * 2 * std::numbers::pi_v<float>));
            vertices.back().uv = {round, up};
        }
    auto row = static_cast<uint32_t>(sides + 1);
    for (uint32_t ring = 0; ring < static_cast<uint32_t>(rings); ring++)
        for (uint32_t side = 0; side + 1 < row; side++) {
            // With 20 sides a row has 21 vertices, so ring 1, side 2 gives a = 23 and the quad 23,
            // 24, 45, 44.
            uint32_t a = ring * row + side;
            addQuad(triangles, a, a + 1, a + row + 1, a + row);
        }
}

void addDisc(std::vector<Vertex>& vertices, std::vector<uint32_t>& triangles, uint32_t sides, float height, bool up) {
    const auto first = static_cast<uint32_t>(vertices.size());
    const Vector3 out{0, up ? 1.0f : -1.0f, 0};
    vertices.push_back({{0, height, 0}, out, {0.5f, 0.5f}});
    for (uint32_t i = 0; i < sides; i++) {
        const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / static_cast<float>(sides);
        const Vector2 edge{std::sin(angle) / 2, std::cos(angle) / 2};
        vertices.push_back({{edge.x, height, edge.y}, out, {0.5f + edge.x, 0.5f + edge.y}});
        // The centre is at first, so the rim starts at first + 1. The remainder closes the circle:
        // with 20 sides, i = 19 gives here = first + 20 and next = first + 1.
        const uint32_t here = first + i + 1, next = first + (i + 1) % sides + 1;
        // Seen from below the circle runs the other way, so the order is swapped to match the
        // normal.
        triangles.insert(triangles.end(), {first, up ? next : here, up ? here : next});
    }
}

void makeBall(Mesh& mesh) {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    addRings(vertices, triangles, 12, 20, [](float up, float angle) {
        // This is an angle from -90 to 90 degrees, so the lowest and highest rings shrink to the
        // poles.
        float height = (up - 0.5f) * std::numbers::pi_v<float>;
        Vector3 out{std::cos(height) * std::sin(angle), std::sin(height), -std::cos(height) * std::cos(angle)};
        return Vertex{out * 0.5f, out};
    });
    mesh.set(std::move(vertices), std::move(triangles));
}

void makeTube(Mesh& mesh) {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    addRings(vertices, triangles, 1, 20, [](float up, float angle) {
        Vector3 out{std::sin(angle), 0, -std::cos(angle)};
        return Vertex{out * 0.5f + Vector3{0, up - 0.5f, 0}, out};
    });
    // The discs bring their own rim vertices, since normals there point up or down, not outwards.
    for (bool up : {false, true}) addDisc(vertices, triangles, 20, up ? 0.5f : -0.5f, up);
    mesh.set(std::move(vertices), std::move(triangles));
}

void makeDisc(Mesh& mesh) {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    addDisc(vertices, triangles, 32, 0, true);
    mesh.set(std::move(vertices), std::move(triangles));
}

const AssetKind meshes("mesh", "meshes", {".mesh"}, [](std::string name, std::string text, const ContentSource&) {
    static constexpr struct {
        const char* name;
        void (*make)(Mesh&);
    } shapes[] = {
        {"square", makeSquare}, {"cube", makeCube}, {"ball", makeBall}, {"tube", makeTube}, {"disc", makeDisc}};
    auto mesh = std::make_unique<Mesh>(std::move(name));
    for (auto& shape : shapes)
        if (trimmed(text) == shape.name) {
            shape.make(*mesh);
            return mesh;
        }
    throw FormatError("\"" + text + "\" is not one of square, cube, ball, tube, disc");
});

} // namespace
} // namespace engine
