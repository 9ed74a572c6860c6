#include "engine/widgets/TweenSize.h"

#include "engine/base/Number.h"
#include "engine/widgets/Widget.h"

namespace engine {

TweenSize& TweenSize::begin(Object& object, float duration, Vector2 to) {
    return beginTween<TweenSize>(object, duration, to);
}
void TweenSize::startFromCurrent() {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { from = widget.extent(); });
}
void TweenSize::endAtCurrent() {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { to = widget.extent(); });
}
void TweenSize::apply(float share) {
    with(Ref(object().component<Widget>()), [&](Widget& widget) {
        widget.width = roundToInt(from.x + (to.x - from.x) * share);
        widget.height = roundToInt(from.y + (to.y - from.y) * share);
    });
}

REGISTER(TweenSize, Tween) { FIELDS(from, to); }

} // namespace engine
