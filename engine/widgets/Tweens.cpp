#include "engine/widgets/Tweens.h"

#include "engine/base/Number.h"
#include "engine/widgets/Widget.h"

namespace engine {
namespace {

float between(float from, float to, float share) { return from + (to - from) * share; } // without clamping, since curves may overshoot
Vector3 between(Vector3 from, Vector3 to, float share) { return from + (to - from) * share; }

Area& areaOf(Object& object) {
    Area* area = object.component<Area>();
    return area ? *area : object.add<Widget>();
}

// Restarts the tween of the object, or a new one, from the current value.
template <class T, class V>
T& beginAs(Object& object, float duration, const V& to) {
    T& tween = object.need<T>();
    tween.startFromCurrent();
    tween.duration = duration;
    tween.to = to;
    tween.style = TweenStyle::Once;
    tween.Reset();
    tween.PlayForward();
    return tween;
}

} // namespace

TweenAlpha& TweenAlpha::begin(Object& object, float duration, float to) {
    return beginAs<TweenAlpha>(object, duration, to);
}
void TweenAlpha::startFromCurrent() { from = areaOf(object()).alpha(); }
void TweenAlpha::endAtCurrent() { to = areaOf(object()).alpha(); }
void TweenAlpha::apply(float share) { areaOf(object()).setAlpha(between(from, to, share)); }

TweenColor& TweenColor::begin(Object& object, float duration, Color to) {
    return beginAs<TweenColor>(object, duration, to);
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

TweenPosition& TweenPosition::begin(Object& object, float duration, Vector3 to) {
    return beginAs<TweenPosition>(object, duration, to);
}
void TweenPosition::startFromCurrent() { from = transform().localPosition(); }
void TweenPosition::endAtCurrent() { to = transform().localPosition(); }
void TweenPosition::apply(float share) { transform().setLocalPosition(between(from, to, share)); }

TweenRotation& TweenRotation::begin(Object& object, float duration, Vector3 to) {
    return beginAs<TweenRotation>(object, duration, to);
}
void TweenRotation::startFromCurrent() { from = transform().localRotation().euler(); }
void TweenRotation::endAtCurrent() { to = transform().localRotation().euler(); }
void TweenRotation::apply(float share) { transform().setLocalRotation(Quaternion::euler(between(from, to, share))); }

TweenScale& TweenScale::begin(Object& object, float duration, Vector3 to) {
    return beginAs<TweenScale>(object, duration, to);
}
void TweenScale::startFromCurrent() { from = transform().localScale(); }
void TweenScale::endAtCurrent() { to = transform().localScale(); }
void TweenScale::apply(float share) { transform().setLocalScale(between(from, to, share)); }

TweenSize& TweenSize::begin(Object& object, float duration, Vector2 to) {
    return beginAs<TweenSize>(object, duration, to);
}
void TweenSize::startFromCurrent() {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { from = widget.extent(); });
}
void TweenSize::endAtCurrent() {
    with(Ref(object().component<Widget>()), [&](Widget& widget) { to = widget.extent(); });
}
void TweenSize::apply(float share) {
    with(Ref(object().component<Widget>()), [&](Widget& widget) {
        widget.width = roundToInt(between(from.x, to.x, share));
        widget.height = roundToInt(between(from.y, to.y, share));
    });
}

REGISTER(TweenAlpha, Tween) { FIELDS(from, to); }
REGISTER(TweenColor, Tween) { FIELDS(from, to); }
REGISTER(TweenPosition, Tween) { FIELDS(from, to); }
REGISTER(TweenRotation, Tween) { FIELDS(from, to); }
REGISTER(TweenScale, Tween) { FIELDS(from, to); }
REGISTER(TweenSize, Tween) { FIELDS(from, to); }

} // namespace engine
