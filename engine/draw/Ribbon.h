#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Geometry.h"

namespace engine {

struct View;

// Vertex of particles, trails and lines.
struct RibbonVertex {
    Vector3 place;
    Vector2 uv;
    uint8_t color[4];

    RibbonVertex(Vector3 place, Vector2 uv, Color color);
    static std::vector<VertexPart> parts();
};

struct RibbonPoint {
    Vector3 place;
    float width;
    Color color;
    float along; // horizontal texture coordinate, 0..1
};

// Returns the vertices of a triangle strip along the points, turned towards the camera. They are valid until the next
// call.
std::vector<RibbonVertex>& ribbon(const View& view, const std::vector<RibbonPoint>& points);

} // namespace engine
