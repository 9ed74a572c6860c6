#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Asset.h"
#include "engine/draw/Geometry.h"

namespace engine {

// A shape of triangles. The renderer that draws it has the materials. Meshes are loaded with models or built in code,
// and can be changed at run time:
//
//     Mesh sail("sail");
//     sail.set({{{0, 0, 0}}, {{1, 0, 0}}, {{0, 1, 0}}}, {0, 1, 2}); // counterclockwise seen from the front
//     sail.smooth();
//
// Built-in meshes of size 1: "square" (upright, its front faces -z), "cube", "ball", "tube" and "disc" (flat on the
// ground, its front faces up).
class Mesh : public Asset {
public:
    static constexpr const char* kind = "mesh";

    struct Vertex {
        Vector3 place;
        Vector3 normal{0, 0, -1};
        Vector2 uv;
        Color color;
        std::array<uint8_t, 4> bones{}; // indices into bones()
        std::array<float, 4> weights{}; // one for each of the four bones; all 0: the vertex moves with the object
    };
    struct Part { // drawn with the renderer's material of the same index
        int first = 0, count = -1; // range of indices in triangles(); -1: up to the end
    };
    struct Bone {
        std::string name;
        Matrix toBone; // from mesh space to the space of the bone, in the bind pose
        Box reach; // bounds of the vertices that follow the bone, in the space of the bone
    };

    explicit Mesh(std::string name = "mesh");

    void set(std::vector<Vertex> vertices, std::vector<uint32_t> triangles, std::vector<Part> parts = {});
    void setBones(std::vector<Bone> bones); // call after set(), which removes all bones
    void smooth(); // computes normals from the triangles
    void clear() { set({}, {}); }

    const std::vector<Vertex>& vertices() const { return vertices_; }
    const std::vector<uint32_t>& triangles() const { return triangles_; }
    const std::vector<Part>& parts() const { return parts_; } // at least one
    const std::vector<Bone>& bones() const { return bones_; }
    Box bounds() const { return bounds_; }

    const Geometry& geometry() const; // vertices() and triangles(), for the GPU

    static constexpr size_t MostBones = 64;

private:
    std::vector<Vertex> vertices_;
    std::vector<uint32_t> triangles_;
    std::vector<Part> parts_{{}};
    std::vector<Bone> bones_;
    Box bounds_;
    mutable Geometry geometry_;
    mutable bool stale = true;
};

} // namespace engine
