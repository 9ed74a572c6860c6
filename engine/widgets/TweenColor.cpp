#include "engine/widgets/TweenColor.h"

#include "engine/widgets/Widget.h"

namespace engine {

TweenColor& TweenColor::begin(Object& object, float duration, Color to) {
    return beginTween<TweenColor>(object, duration, to);
}
void TweenColor::startFromCurrent() {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { from = widget.color; });
}
void TweenColor::endAtCurrent() {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { to = widget.color; });
}
void TweenColor::apply(float share) {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { widget.color = mix(from, to, share); });
}

REGISTER(TweenColor, Tween) { FIELDS(from, to); }

} // namespace engine
