#include "engine/widgets/TweenScale.h"

namespace engine {

TweenScale& TweenScale::begin(Object& object, float duration, Vector3 to) {
    return beginTween<TweenScale>(object, duration, to);
}
void TweenScale::startFromCurrent() { from = transform().localScale(); }
void TweenScale::endAtCurrent() { to = transform().localScale(); }
void TweenScale::apply(float share) { transform().setLocalScale(from + (to - from) * share); }

REGISTER(TweenScale, Tween) { FIELDS(from, to); }

} // namespace engine
