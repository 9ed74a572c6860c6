/*
 * Combines alpha and geometry along the object tree. Local placements are multiplied on the way
 * up, so that between() can relate two objects through their nearest common ancestor, and
 * widgetBounds() builds on this to measure a whole subtree in the space of another object.
 */
#include "engine/widgets/Area.h"

#include <algorithm>

#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace engine {

float Area::finalAlpha() const {
    float seen = alpha();
    const Object* at = &object();
    const Panel* own = at->component<Panel>();
    // A panel on the same object also fades a widget there. The test against this keeps a panel
    // from counting its own alpha twice.
    if (own && own != this) seen *= own->alpha();
    while ((at = at->parent())) {
        if (const Widget* widget = at->component<Widget>()) seen *= widget->alpha();
        if (const Panel* panel = at->component<Panel>()) seen *= panel->alpha();
    }
    return seen;
}

std::array<Vector3, 4> Area::worldCorners() const {
    Rect r = rect();
    const Matrix& world = object().transform().world();
    return {world.point({r.x, r.y, 0}), world.point({r.x, r.top(), 0}), world.point({r.right(), r.top(), 0}),
            world.point({r.right(), r.y, 0})};
}

static Matrix placeInParent(const Object& object) {
    const Transform& place = object.transform();
    return Matrix::placed(place.localPosition(), place.localRotation(), place.localScale());
}

Matrix between(const Object& from, const Object& to) {
    Matrix up, down;
    // For from at x = 5 and to at x = 2 under one unscaled parent, the origin becomes 5 - 2 = 3.
    // Without a common ancestor, common ends as null and both chains run up to their roots.
    const Object* common = &from;
    for (; common && !to.isBelow(*common); common = common->parent()) up = placeInParent(*common) * up;
    if (common == &to) return up;
    for (const Object* at = &to; at != common; at = at->parent()) down = placeInParent(*at) * down;
    return down.inverse() * up;
}

Rect widgetBounds(const Object& below, const Object& in) {
    Vector2 low{1e30f, 1e30f}, high{-1e30f, -1e30f};
    auto visit = [&](auto& self, const Object& object, const Matrix& to) -> void {
        for (Component& component : object.components()) {
            Widget* widget = detail::as<Widget>(component);
            if (!widget || !widget->isEnabled()) continue;
            Rect r = widget->rect();
            // All four corners are needed, since a rotation can make any of them the outermost.
            for (Vector3 corner : {Vector3{r.x, r.y, 0}, Vector3{r.x, r.top(), 0}, Vector3{r.right(), r.top(), 0},
                                   Vector3{r.right(), r.y, 0}}) {
                Vector3 p = to.point(corner);
                low = {std::min(low.x, p.x), std::min(low.y, p.y)};
                high = {std::max(high.x, p.x), std::max(high.y, p.y)};
            }
        }
        for (Object& child : object.children())
            if (child.isShown()) self(self, child, to * placeInParent(child));
    };
    visit(visit, below, between(below, in));
    // If no widget was counted, high is still below low.
    return high.x < low.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

REGISTER(Area, Component) { OPERATIONS(setAlpha); }

} // namespace engine
