#include "engine/widgets/Panel.h"

#include <algorithm>
#include <cstdint>

#include "engine/widgets/Arranger.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {

void Panel::onEnabled() {
    Arranger::add(*this);
    // What is put into a screen is seen by the camera of that screen.
    Panel* above = object().parent() ? object().parent()->above<Panel>() : nullptr;
    if (above && object().layer() == 0) object().setLayer(above->object().layer());
}
void Panel::onDisabled() { Arranger::remove(*this); }

Rect Panel::rect() const {
    if (isClipped()) {
        Vector2 middle = clipCentre + clipOffset;
        return {middle.x - clipSize.x / 2, middle.y - clipSize.y / 2, clipSize.x, clipSize.y};
    }
    const UIRoot* root = object().above<UIRoot>();
    Vector2 size = UIRoot::sizeFor(object());
    Matrix toHere = between(root ? root->object() : object(), object());
    Vector3 low = toHere.point({-size.x / 2, -size.y / 2, 0}), high = toHere.point({size.x / 2, size.y / 2, 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Panel::moveClip(Vector2 offset) {
    if (offset == clipOffset) return;
    clipOffset = offset;
    onClipMoved.raise(*this);
}

static int raised(int depth, int by) {
    return static_cast<int>(std::clamp<int64_t>(int64_t{depth} + by, INT32_MIN, INT32_MAX));
}

void raiseDepths(Object& below, int by) {
    for (Panel* panel : below.allBelow<Panel>(Hidden::Include)) panel->depth = raised(panel->depth, by);
    for (Widget* widget : below.allBelow<Widget>(Hidden::Include)) widget->depth = raised(widget->depth, by);
}

void renumberDepths(Object& below, int from) {
    for (Widget* widget : below.allBelow<Widget>(Hidden::Include))
        if (&widget->object() != &below) widget->depth = from++;
}

struct Panel::Fields {
    static constexpr auto alpha = &Panel::alpha_;
};

REGISTER(Panel, Area) {
    FIELDS(depth, inWorld, clipSize, clipCentre, clipOffset, clipSoftness, onClipMoved);
    to.field("alpha", Panel::Fields::alpha);
}

} // namespace engine
