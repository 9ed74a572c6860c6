#include "engine/widgets/Tween.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Number.h"
#include "engine/core/Time.h"

namespace engine {

void Tween::play(int way) {
    direction = way;
    if (!isEnabled()) setEnabled(true);
}

void Tween::Reset() {
    factor_ = 0;
    direction = 1;
    fresh = true;
    delayLeft = 0;
    show();
}

void Tween::setFactor(float factor) {
    factor_ = clamp01(factor);
    show();
}

void Tween::finish(float factor) {
    setFactor(factor);
    delayLeft = 0;
    setEnabled(false);
}

// Begins the delay, unless the tween was hidden halfway: then it continues where it was.
void Tween::beginDelay() {
    const bool isOnItsWay = factor_ > 0 && factor_ < 1;
    if (delayLeft <= 0 && !isOnItsWay) delayLeft = delay;
}

void Tween::onAnimate() {
    float passed = gameTime ? frameTime() : realFrameTime();
    if (std::exchange(fresh, false)) { // the first frame shows the first value
        beginDelay();
        passed = 0;
        if (delayLeft > 0) return show();
    }
    pass(passed);
}

void Tween::skip(float seconds) {
    if (!isActive()) return;
    if (std::exchange(fresh, false)) beginDelay();
    pass(seconds);
}

void Tween::pass(float passed) {
    if (delayLeft > 0) {
        delayLeft -= passed;
        if (delayLeft > 0) return;
        passed = static_cast<float>(-delayLeft);
        delayLeft = 0;
    }
    float step = duration > 0 ? passed / duration : 1;
    float next = factor_ + step * static_cast<float>(direction);
    if (style == TweenStyle::Once) {
        bool ends = direction > 0 ? next >= 1 : next <= 0;
        factor_ = clamp01(next);
        show();
        if (!ends) return;
        setEnabled(false);
        onFinished.raise(*this);
        return;
    }
    if (style == TweenStyle::Loop) {
        factor_ = next - std::floor(next);
    } else {
        float phase = std::fmod(std::abs(next), 2.0f); // 0 to 1: forward, 1 to 2: back
        bool turns = next > 1 || next < 0;
        factor_ = phase > 1 ? 2 - phase : phase;
        if (turns) direction = -direction;
    }
    show();
}

void Tween::show() {
    float share = factor_;
    if (easing == Easing::In) share = 1 - std::cos(share * std::numbers::pi_v<float> / 2);
    if (easing == Easing::Out) share = std::sin(share * std::numbers::pi_v<float> / 2);
    if (easing == Easing::InOut) share = (1 - std::cos(share * std::numbers::pi_v<float>)) / 2;
    apply(curve.at(share));
}

std::vector<Tween*> tweensBelow(Object& below, int group) {
    auto list = below.allBelow<Tween>();
    if (group >= 0) std::erase_if(list, [&](Tween* tween) { return tween->group != group; });
    return list;
}

float restartTweens(Object& below) {
    float longest = 0;
    for (Tween* tween : tweensBelow(below)) {
        tween->Reset();
        tween->PlayForward();
        longest = std::max(longest, tween->delay + tween->duration);
    }
    return longest;
}

struct Tween::Fields {
    static constexpr auto factor = &Tween::factor_;
};

REGISTER(Tween, Component) {
    FIELDS(duration, delay, easing, curve, style, group, gameTime, onFinished);
    to.field("factor", Tween::Fields::factor);
    OPERATIONS(PlayForward, PlayReverse, Reset);
}

} // namespace engine
