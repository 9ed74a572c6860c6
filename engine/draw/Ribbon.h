#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Geometry.h"

namespace engine {

struct View;

// A corner of what turns toward the camera: particles, trails, lines.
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
    float along; // 0..1, on the texture
};

// A band through the points as a strip of triangles, broad side to the camera.
std::vector<RibbonVertex>& ribbon(const View& view, const std::vector<RibbonPoint>& points);

} // namespace engine
