#include "engine/widgets/ScrollBar.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace engine {

// Positions and lengths along the scroll bar, from its upper or left end.
struct ScrollBar::Bar {
    float finger = 0, thumbMiddle = 0;
    float thumbLength = 0, length = 0;

    explicit Bar(const ScrollBar& self) {
        const Widget* shown = self.view ? self.view->thumb.get() : nullptr;
        const Object* parent = shown ? shown->object().parent() : nullptr;
        const Widget* track = parent ? parent->component<Widget>() : nullptr;
        const auto touched = Touches::fingerOn(self.object());
        if (!track || !touched) return;
        const Vector2 at = parent->transform().toLocal(Touches::worldPoint(*touched, *parent)).xy();
        const Vector2 middle = shown->transform().localPosition().xy();
        const Rect way = track->rect();
        const bool across = self.view->direction == ScrollDirection::Horizontal;
        finger = across ? at.x - way.x : way.top() - at.y;
        thumbMiddle = across ? middle.x - way.x : way.top() - middle.y;
        thumbLength = static_cast<float>(across ? shown->width : shown->height);
        length = across ? way.width : way.height;
    }
};

void ScrollBar::OnPress(bool down) {
    if (!down) return;
    if (view) view->stop();
    const Bar bar(*this);
    grabOffset = bar.finger - bar.thumbMiddle;
    if (std::abs(grabOffset) <= bar.thumbLength / 2) return;
    grabOffset = 0;
    OnDrag({});
}

void ScrollBar::OnDrag(Vector2) {
    const Bar bar(*this);
    if (bar.length <= bar.thumbLength) return;
    const float share = clamp01((bar.finger - grabOffset - bar.thumbLength / 2) / (bar.length - bar.thumbLength));
    const Rect all = view->content(), window = view->panel().rect();
    const Vector2 soft = view->panel().clipSoftness;
    if (view->direction == ScrollDirection::Horizontal) {
        const float hidden = all.width - window.width + 2 * soft.x;
        view->moveBy({window.x + soft.x - share * hidden - all.x, 0});
    } else {
        const float hidden = all.height - window.height + 2 * soft.y;
        view->moveBy({0, window.top() - soft.y + share * hidden - all.top()});
    }
    view->Restrict();
}

REGISTER(ScrollBar, Component) {
    FIELDS(view);
    OPERATIONS(OnPress, OnDrag);
}

} // namespace engine
