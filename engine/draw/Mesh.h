#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Asset.h"
#include "engine/draw/Geometry.h"

namespace engine {

// Triangles with materials of somebody else. Built in code, or found by a model:
//
//     Mesh sail("sail");
//     sail.set({{{0, 0, 0}}, {{1, 0, 0}}, {{0, 1, 0}}}, {0, 1, 2}); // corners run left round for who sees the front
//     sail.smooth();
//
// "square" (flat and upright, of size 1, seen from behind: its front looks back), "cube", "ball", "tube" and "disc" (on
// the ground, its front looks up) are there by name.
class Mesh : public Asset {
public:
    static constexpr const char* kind = "mesh";

    struct Vertex {
        Vector3 place;
        Vector3 normal{0, 0, -1};
        Vector2 uv;
        Color color;
        std::array<uint8_t, 4> bones{}; // places in bones()
        std::array<float, 4> weights{}; // of these; all 0: it follows its object
    };
    struct Part { // drawn with the material of the same place in its renderer's list
        int first = 0, count = -1; // indices
    };
    struct Bone {
        std::string name;
        Matrix toBone; // from the mesh to the bone as both were when they were joined
        Box reach; // what follows it, seen from the bone
    };

    explicit Mesh(std::string name = "mesh");

    void set(std::vector<Vertex> vertices, std::vector<uint32_t> triangles, std::vector<Part> parts = {});
    void setBones(std::vector<Bone> bones); // after the vertices
    void smooth(); // normals from the triangles around each vertex
    void clear() { set({}, {}); }

    const std::vector<Vertex>& vertices() const { return vertices_; }
    const std::vector<uint32_t>& triangles() const { return triangles_; }
    const std::vector<Part>& parts() const { return parts_; } // at least one
    const std::vector<Bone>& bones() const { return bones_; }
    Box bounds() const { return bounds_; }

    const Geometry& geometry() const; // for the card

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
