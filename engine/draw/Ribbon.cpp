#include "engine/draw/Ribbon.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Number.h"
#include "engine/draw/View.h"

namespace engine {

RibbonVertex::RibbonVertex(Vector3 place, Vector2 uv, Color c) : place(place), uv(uv) {
    const float parts[] = {c.r, c.g, c.b, c.a};
    for (int i = 0; i < 4; i++) color[i] = static_cast<uint8_t>(std::lround(clamp01(parts[i]) * 255));
}

std::vector<VertexPart> RibbonVertex::parts() {
    return {{Attribute::Position, 3}, {Attribute::Uv, 2}, {Attribute::Color, 4, VertexPart::Kind::Share}};
}

std::vector<RibbonVertex>& ribbon(const View& view, const std::vector<RibbonPoint>& points) {
    static std::vector<RibbonVertex> corners;
    corners.clear();
    Vector3 aside;
    for (size_t i = 0; i < points.size(); i++) {
        const RibbonPoint& point = points[i];
        Vector3 along = points[std::min(i + 1, points.size() - 1)].place - points[i ? i - 1 : 0].place;
        Vector3 square = cross(along, view.place - point.place).normalized();
        if (square != Vector3()) aside = dot(square, aside) < 0 && aside.length() > 0.5f ? square * -1 : square;
        corners.emplace_back(point.place - aside * (point.width / 2), Vector2{point.along, 0}, point.color);
        corners.emplace_back(point.place + aside * (point.width / 2), Vector2{point.along, 1}, point.color);
    }
    return corners;
}

} // namespace engine
