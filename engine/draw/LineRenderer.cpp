/*
 * Draws a row of points as a band that faces the camera. collect() queues the line only if it has
 * two points and a material, so draw() can rely on both. The vertices are rebuilt for each draw,
 * because they depend on the view.
 */
#include "engine/draw/LineRenderer.h"

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace engine {

LineRenderer::LineRenderer() : geometry(RibbonVertex::parts(), Geometry::Shape::Strip, true) {}

Vector3 LineRenderer::placed(Vector3 point) const { return inWorld ? point : transform().toWorld(point); }

float LineRenderer::length() const {
    float sum = 0;
    for (size_t i = 1; i < points.size(); i++) sum += distance(placed(points[i - 1]), placed(points[i]));
    return sum;
}

Box LineRenderer::bounds() const {
    if (points.empty()) return {transform().position(), transform().position()};
    Box all{placed(points[0]), placed(points[0])};
    for (Vector3 point : points) all = all.with(placed(point));
    // Uses the larger width on all sides, since the band can turn in any direction.
    Vector3 edge = Vector3::one() * std::max(startWidth, endWidth);
    return {all.low - edge, all.high + edge};
}

void LineRenderer::collect(const View&, DrawList& list, float distance) {
    if (points.size() > 1 && material()) list.add(*this, 0, material()->queue(), distance, order);
}

void LineRenderer::draw(const View& view, int) {
    static std::vector<RibbonPoint> band;
    band.clear();
    // The minimum avoids a division by zero when all points coincide.
    float whole = std::max(length(), 0.00001f), far = 0;
    for (size_t i = 0; i < points.size(); i++) {
        Vector3 place = placed(points[i]);
        if (i > 0) far += distance(band.back().place, place);
        // Share of the length, not of the point count: points at 0, 1 and 4 metres get 0, 0.25 and
        // 1.
        float share = far / whole;
        band.push_back({place, mix(startWidth, endWidth, share), mix(startColor, endColor, share), share});
    }
    geometry.setVertices(ribbon(view, band));
    // The points already went through placed(), so the object's matrix must not be applied again.
    Graphics::draw(view, geometry, *material(), {});
}

REGISTER(LineRenderer, ObjectRenderer) { FIELDS(points, inWorld, startColor, endColor, startWidth, endWidth); }

} // namespace engine
