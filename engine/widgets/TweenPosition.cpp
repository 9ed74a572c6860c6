#include "engine/widgets/TweenPosition.h"

namespace engine {

TweenPosition& TweenPosition::begin(Object& object, float duration, Vector3 to) {
    return beginTween<TweenPosition>(object, duration, to);
}
void TweenPosition::startFromCurrent() { from = transform().localPosition(); }
void TweenPosition::endAtCurrent() { to = transform().localPosition(); }
void TweenPosition::apply(float share) { transform().setLocalPosition(from + (to - from) * share); }

REGISTER(TweenPosition, Tween) { FIELDS(from, to); }

} // namespace engine
