/*
 * Solves each axis of a widget's placement separately, in the local space of its parent. Refresh
 * takes the target's rectangle, or one of screen size centred on the root, and converts its lower
 * left and upper right corners into that space. The edges computed from them then set the widget's
 * width and height if they stretch it, and its local position in either case.
 */
#include "engine/widgets/Anchors.h"

#include "engine/base/Number.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {

void Anchors::Refresh() {
    if (!left && !right && !lower && !upper) return;
    const Object* parent = object().parent();
    if (!parent) return;
    if (!target && target.id() != 0) return; // a destroyed target leaves the widget where it is

    // The anchors of a hidden target are not updated in each frame, so they are updated here first.
    const Object* tiedTo = target ? target.get() : nullptr;
    if (tiedTo && !tiedTo->isActive())
        if (auto* ties = tiedTo->component<Anchors>()) ties->Refresh();
    const UIRoot* root = object().above<UIRoot>();
    Rect area;
    if (tiedTo) {
        if (const Area* there = tiedTo->component<Area>()) area = there->rect();
    } else {
        Vector2 size = UIRoot::sizeFor(object());
        area = {-size.x / 2, -size.y / 2, size.x, size.y};
        tiedTo = root ? &root->object() : parent;
    }
    Matrix toParent = between(*tiedTo, *parent);
    Vector3 low = toParent.point({area.x, area.y, 0}), high = toParent.point({area.right(), area.top(), 0});
    // With from = -640, to = 640 and the side 1,-20, this gives -640 + 1280 * 1 - 20 = 620.
    auto edge = [](const std::optional<Vector2>& side, float from, float to) {
        return from + (to - from) * side->x + side->y;
    };

    Widget* widget = object().component<Widget>();
    Vector3 scale = transform().localScale(), place = transform().localPosition();
    // Places the widget along one axis. Two edges stretch it, a single one moves it.
    auto fit = [&](const std::optional<Vector2>& first, const std::optional<Vector2>& second, float from, float to,
                   float scale, int* length, float size, float share, float& at) {
        if (!first && !second) return;
        // Without a widget, length is null and size is 0, so the object lands on the edge itself.
        // If it has two edges, the first one wins.
        if (first && second && length) {
            // Edges at -100 and 100 give the size 200. At scale 0.5, the length must be 400 to
            // fill it. A scale of 0 counts as 1.
            size = edge(second, from, to) - edge(first, from, to);
            *length = std::max(roundToInt(size / (scale != 0 ? scale : 1)), 1);
        } else {
            size *= scale;
        }
        at = first ? edge(first, from, to) + size * share : edge(second, from, to) - size * (1 - share);
    };
    Vector2 size = widget ? widget->extent() : Vector2(), share = widget ? pivotShare(widget->pivot) : Vector2();
    fit(left, right, low.x, high.x, scale.x, widget ? &widget->width : nullptr, size.x, share.x, place.x);
    fit(lower, upper, low.y, high.y, scale.y, widget ? &widget->height : nullptr, size.y, share.y, place.y);
    transform().setLocalPosition(place);
}

void Anchors::Clear() {
    target = nullptr;
    left = right = lower = upper = std::nullopt;
}

REGISTER(Anchors, Component) {
    FIELDS(target, left, right, lower, upper);
    OPERATIONS(Refresh, Clear);
}

} // namespace engine
