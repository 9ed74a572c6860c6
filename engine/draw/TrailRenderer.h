#pragma once

#include <deque>

#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/Ribbon.h"
#include "engine/motion/Curve.h"

namespace engine {

// Draws a trail: a band along the path that its object has taken.
class TrailRenderer final : public ObjectRenderer {
public:
    float duration = 0.5f; // seconds that each piece stays visible
    float startWidth = 0.3f, endWidth = 0;
    Gradient color{{{0, {1, 1, 1, 1}}, {1, {1, 1, 1, 0}}}}; // from the object to the end of the trail
    float step = 0.05f; // metres between two points of the trail

    void clear() { points.clear(); }

    Box bounds() const override;
    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
    void onDisabled() override;
    void onLateFrame() override;
    TrailRenderer();

private:
    struct Point {
        Vector3 place;
        double time;
    };
    std::deque<Point> points; // newest first
    Geometry geometry;
};

} // namespace engine
