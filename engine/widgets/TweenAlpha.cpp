#include "engine/widgets/TweenAlpha.h"

#include "engine/widgets/Widget.h"

namespace engine {

static Area& areaOf(Object& object) {
    Area* area = object.component<Area>();
    return area ? *area : object.add<Widget>();
}

TweenAlpha& TweenAlpha::begin(Object& object, float duration, float to) {
    return beginTween<TweenAlpha>(object, duration, to);
}
void TweenAlpha::startFromCurrent() { from = areaOf(object()).alpha(); }
void TweenAlpha::endAtCurrent() { to = areaOf(object()).alpha(); }
void TweenAlpha::apply(float share) { areaOf(object()).setAlpha(from + (to - from) * share); }

REGISTER(TweenAlpha, Tween) { FIELDS(from, to); }

} // namespace engine
