#include "engine/draw/TrailRenderer.h"

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"

namespace engine {

TrailRenderer::TrailRenderer() : geometry(RibbonVertex::parts(), Geometry::Shape::Strip, true) {}

void TrailRenderer::onLateFrame() {
    double now = gameTime();
    while (!points.empty() && now - points.back().time > duration) points.pop_back();
    Vector3 place = transform().position();
    if (points.empty() || distance(points.front().place, place) >= step) points.push_front({place, now});
    // While the object rests, the point below it stays new: the trail begins there when the object moves on.
    else if (points.front().place == place) points.front().time = now;
}

void TrailRenderer::onDisabled() {
    ObjectRenderer::onDisabled();
    clear();
}

Box TrailRenderer::bounds() const {
    Box all{transform().position(), transform().position()};
    for (const Point& point : points) all = all.with(point.place);
    Vector3 edge = Vector3::one() * std::max(startWidth, endWidth);
    return {all.low - edge, all.high + edge};
}

void TrailRenderer::collect(const View&, DrawList& list, float distance) {
    if (!points.empty() && duration > 0 && material()) list.add(*this, 0, material()->queue(), distance, order);
}

void TrailRenderer::draw(const View& view, int) {
    static std::vector<RibbonPoint> band;
    band.clear();
    auto add = [&](Vector3 place, double time) {
        auto old = clamp01((gameTime() - time) / duration);
        band.push_back({place, mix(startWidth, endWidth, old), color.at(old), old});
    };
    add(transform().position(), gameTime());
    for (const Point& point : points) add(point.place, point.time);
    geometry.setVertices(ribbon(view, band));
    Graphics::draw(view, geometry, *material(), {});
}

REGISTER(TrailRenderer, ObjectRenderer) {
    FIELDS(duration, startWidth, endWidth, color, step);
    OPERATIONS(clear);
}

} // namespace engine
