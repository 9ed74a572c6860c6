#pragma once

#include <deque>

#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/Ribbon.h"
#include "engine/motion/Curve.h"

namespace engine {

// A band that its object leaves behind where it moves.
class TrailRenderer final : public ObjectRenderer {
public:
    float duration = 0.5f; // seconds that each piece of it stays
    float startWidth = 0.3f, endWidth = 0;
    Gradient color{{{0, {1, 1, 1, 1}}, {1, {1, 1, 1, 0}}}}; // from the object to the end
    float step = 0.05f; // so far the object moves before the band gets another point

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
    std::deque<Point> points; // the newest first
    Geometry geometry;
};

} // namespace engine
