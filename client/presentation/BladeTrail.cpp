#include "client/presentation/BladeTrail.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"

namespace game {

BladeTrail::BladeTrail() : geometry(RibbonVertex::parts(), Geometry::Shape::Triangles, true) { shadow = Shadow::Never; }

void BladeTrail::onStarted() {
    Object* figure = object().parent();
    grip = figure ? figure->find("Weapon", Hidden::Include) : nullptr;
    tip = grip ? grip->find("Shot", Hidden::Include) : nullptr;
}

void BladeTrail::onDisabled() {
    ObjectRenderer::onDisabled();
    edges.clear();
}

// Uses real time, since game time hardly passes while a cast is shown in slow motion.
void BladeTrail::onLateFrame() {
    const double now = realTime();
    std::erase_if(edges, [&](const Edge& edge) { return now - edge.time > duration; });
    if (!grip || !tip) return;
    const Vector3 place = tip->transform().position(), from = place - object().parent()->transform().position();
    const auto passed = static_cast<float>(now - lastTime);
    const float way = distance(from, lastTip);
    const float light = passed > 0 ? clamp01((way / passed - slowest) / (quickest - slowest)) : 0;
    lastTip = from, lastTime = now;
    if (light == 0) {
        if (edges.empty() || edges.back().light == 0) return;
        // A single fast frame is a jerk and not a swing, so it leaves no trail.
        if (edges.size() == 1 || edges[edges.size() - 2].light == 0) return edges.pop_back();
    }
    edges.push_back({grip->transform().position(), place, now, light});
}

// Returns the blade's position between two frames. With share 0 it is edges[before], with share 1 the next edge.
BladeTrail::Edge BladeTrail::Between(size_t before, float share) const {
    const Edge &b = edges[before], &c = edges[before + 1];
    const Edge &a = before > 0 ? edges[before - 1] : b, &d = before + 2 < edges.size() ? edges[before + 2] : c;
    auto curve = [share](Vector3 a, Vector3 b, Vector3 c, Vector3 d) {
        return b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + (b * 3 - a - c * 3 + d) * share) * share) * (share / 2);
    };
    return {curve(a.grip, b.grip, c.grip, d.grip), curve(a.tip, b.tip, c.tip, d.tip), std::lerp(b.time, c.time, share),
            std::lerp(b.light, c.light, share)};
}

Box BladeTrail::bounds() const {
    Box all{transform().position(), transform().position()};
    for (const Edge& edge : edges) all = all.with(edge.grip).with(edge.tip);
    return all;
}

void BladeTrail::collect(const View&, DrawList& list, float distance) {
    if (edges.size() > 1 && material()) list.add(*this, 0, material()->queue(), distance, order);
}

void BladeTrail::draw(const View& view, int) {
    constexpr float rows[] = {0, 0.45f, 0.72f, 0.86f, 0.95f, 1}; // across the trail, from its inner edge to the tip
    constexpr int rowCount = std::size(rows), parts = 4;
    auto step = [](float from, float to, float at) {
        const float t = clamp01((at - from) / (to - from));
        return t * t * (3 - 2 * t);
    };
    static std::vector<RibbonVertex> vertices, last, next;
    vertices.clear();
    last.clear();
    for (size_t i = 0; i + 1 < edges.size(); i++)
        for (int part = 0; part <= parts; part++) {
            if (part == parts && i + 2 < edges.size()) continue;
            const Edge edge = Between(i, static_cast<float>(part) / parts);
            const float young = 1 - clamp01(static_cast<float>(realTime() - edge.time) / duration);
            const float wide = 0.15f + 0.65f * std::sin(young * std::numbers::pi_v<float> / 2);
            next.clear();
            for (const float row : rows) {
                const float rim = 0.6f * young * young * step(0.7f, 0.95f, row);
                const float by = edge.light * young * young * step(0, 0.8f, row) * (1 - step(0.93f, 1, row));
                const Color light{(color.r + rim) * by, (color.g + rim) * by, (color.b + rim) * by, 1};
                next.emplace_back(mix(edge.tip, edge.grip, (1 - row) * wide), Vector2{young, row}, light);
            }
            if (!last.empty())
                for (int r = 0; r + 1 < rowCount; r++) {
                    const auto at = static_cast<size_t>(r);
                    for (const RibbonVertex& corner :
                         {last[at], last[at + 1], next[at], next[at], last[at + 1], next[at + 1]})
                        vertices.push_back(corner);
                }
            last.swap(next);
        }
    geometry.setVertices(vertices);
    Graphics::draw(view, geometry, *material(), {});
}

REGISTER(BladeTrail, ObjectRenderer) { FIELDS(color, duration, slowest, quickest); }

} // namespace game
