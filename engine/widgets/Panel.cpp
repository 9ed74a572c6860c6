#include "engine/widgets/Panel.h"

#include <algorithm>
#include <cstdint>

#include "engine/widgets/Arranger.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {

void Panel::onEnabled() {
    Arranger::add(*this);
    // A panel that is added to a screen must be on the screen's layer, or the camera of the screen does not draw it.
    Panel* above = object().parent() ? object().parent()->above<Panel>() : nullptr;
    if (above && object().layer() == 0) object().setLayer(above->object().layer());
}
void Panel::onDisabled() { Arranger::remove(*this); }

static Rect moved(const Rect& rect, const Matrix& by) {
    Vector3 low = by.point({rect.x, rect.y, 0}), high = by.point({rect.right(), rect.top(), 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Panel::rect() const {
    if (const Widget* frame = clipFrame.get()) {
        Rect inside = frame->rect();
        inside = {inside.x + clipMargin.x, inside.y + clipMargin.y, std::max(inside.width - 2 * clipMargin.x, 1.0f),
                  std::max(inside.height - 2 * clipMargin.y, 1.0f)};
        return moved(inside, between(frame->object(), object()));
    }
    if (isClipped()) {
        Vector2 middle = clipCentre + clipOffset;
        return {middle.x - clipSize.x / 2, middle.y - clipSize.y / 2, clipSize.x, clipSize.y};
    }
    const UIRoot* root = object().above<UIRoot>();
    Vector2 size = UIRoot::sizeFor(object());
    return moved({-size.x / 2, -size.y / 2, size.x, size.y}, between(root ? root->object() : object(), object()));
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

void raiseAbove(Object& screen, const Object& other) {
    const Panel *panel = screen.component<Panel>(), *lower = other.component<Panel>();
    if (panel && lower && panel->depth <= lower->depth) raiseDepths(screen, lower->depth - panel->depth + 10);
}

void renumberDepths(Object& below, int from) {
    for (Widget* widget : below.allBelow<Widget>(Hidden::Include))
        if (&widget->object() != &below) widget->depth = from++;
}

struct Panel::Fields {
    static constexpr auto alpha = &Panel::alpha_;
};

REGISTER(Panel, Area) {
    FIELDS(depth, inWorld, clipSize, clipCentre, clipOffset, clipSoftness, clipFrame, clipMargin, onClipMoved);
    to.field("alpha", Panel::Fields::alpha);
}

} // namespace engine
