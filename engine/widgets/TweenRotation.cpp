#include "engine/widgets/TweenRotation.h"

namespace engine {

TweenRotation& TweenRotation::begin(Object& object, float duration, Vector3 to) {
    return beginTween<TweenRotation>(object, duration, to);
}
void TweenRotation::startFromCurrent() { from = transform().localRotation().euler(); }
void TweenRotation::endAtCurrent() { to = transform().localRotation().euler(); }
void TweenRotation::apply(float share) { transform().setLocalRotation(Quaternion::euler(from + (to - from) * share)); }

REGISTER(TweenRotation, Tween) { FIELDS(from, to); }

} // namespace engine
