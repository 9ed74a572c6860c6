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
    float along; // 0..1 along the texture
};

// Builds a triangle strip through the points that faces the camera. The result is valid until the next call.
std::vector<RibbonVertex>& ribbon(const View& view, const std::vector<RibbonPoint>& points);

} // namespace engine
