#include "client/ui/ClickScale.h"

#include "engine/core/Object.h"
#include "engine/widgets/TweenPosition.h"

namespace game {

void ClickScale::onStarted() {
    if (!tweenTarget) tweenTarget = object();
    mPos = tweenTarget->transform().localPosition();
    mStarted = true;
}

void ClickScale::OnPress(bool down) {
    if (down || !mStarted || !isEnabled() || !tweenTarget || isMapDragged()) return;
    stopTasks();
    start(Hop());
}

Task<> ClickScale::Hop() {
    TweenPosition::begin(*tweenTarget, duration, mPos + pressed);
    co_await realSeconds(duration); // tweens run on real time
    TweenPosition::begin(*tweenTarget, duration, mPos);
}

void ClickScale::onDisabled() {
    stopTasks();
    if (!mStarted || !tweenTarget) return;
    with(Ref(tweenTarget->component<TweenPosition>()), [](TweenPosition& tween) { tween.setEnabled(false); });
    tweenTarget->transform().setLocalPosition(mPos);
}

REGISTER(ClickScale, Component) {
    FIELDS(tweenTarget, pressed, duration);
    OPERATIONS(OnPress);
}

} // namespace game
