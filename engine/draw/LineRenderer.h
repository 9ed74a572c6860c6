#pragma once

#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/Ribbon.h"

namespace engine {

// A band along a row of points, always turned towards the camera. Its width and colour change evenly from the first
// point to the last. The texture is stretched over the whole line, or repeated by the material's texture scale.
class LineRenderer final : public ObjectRenderer {
public:
    std::vector<Vector3> points;
    bool inWorld = true; // false: points are relative to the object
    Color startColor, endColor;
    float startWidth = 0.1f, endWidth = 0.1f;

    float length() const;

    Box bounds() const override;
    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
    LineRenderer();

private:
    Vector3 placed(Vector3 point) const;
    Geometry geometry;
};

} // namespace engine
