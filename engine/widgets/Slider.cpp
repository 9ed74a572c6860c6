/*
 * Turns a touch on the bar into a value and puts the handle where the value is. Pressing and
 * dragging both end in follow(), which measures the touch as a share of the bar area and hands it
 * to set() for rounding to a step.
 */
#include "engine/widgets/Slider.h"

#include <cmath>

#include "engine/input/Input.h"
#include "engine/widgets/Touches.h"

namespace engine {

void Slider::set(float value) {
    auto count = static_cast<float>(steps);
    // With 4 steps, 0.6 becomes round(2.4) / 4 = 0.5. Zero steps must skip this, as it would
    // divide by zero.
    ProgressBar::set(steps > 0 ? std::round(value * count) / count : value);
}

void Slider::show() {
    ProgressBar::show();
    if (!handle) return;
    Rect area = barArea();
    Vector2 end = vertical ? Vector2{area.centre().x, area.y + area.height * value()}
                           : Vector2{area.x + area.width * value(), area.centre().y};
    handle->transform().setPosition(transform().toWorld({end.x, end.y, 0}));
}

void Slider::OnPress(bool down) {
    if (down) follow();
}

void Slider::follow() {
    Rect area = barArea();
    if (!isEnabled() || (vertical ? area.height : area.width) <= 0) return;
    const Vector2 touch = Touches::fingerOn(object()).value_or(Input::pointer());
    Vector2 finger = transform().toLocal(Touches::worldPoint(touch, object())).xy();
    set(vertical ? (finger.y - area.y) / area.height : (finger.x - area.x) / area.width);
}

REGISTER(Slider, ProgressBar) {
    FIELDS(handle, steps);
    OPERATIONS(OnPress, OnDrag);
}

} // namespace engine
