#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/motion/Curve.h"

namespace engine {

ENUM(Easing, Linear, In, Out, InOut);
ENUM(TweenStyle, Once, Loop, PingPong);

// Changes a property of its object over time. A tween runs while it is enabled, and disables itself at its end. Its
// progress is a factor from 0 to 1. PlayForward() and PlayReverse() continue from the current factor; only Reset() goes
// back to the start. Tweens run in real time, so also while the game is paused, unless gameTime is set.
class Tween : public Component {
public:
    float duration = 0.3f; // seconds; 0: jumps to the end
    float delay = 0; // seconds before the tween starts to run
    Easing easing = Easing::Linear;
    Curve curve; // applied to the factor after `easing`
    TweenStyle style = TweenStyle::Once;
    int group = 0;
    bool gameTime = false;
    EventWith<Tween> onFinished; // raised when a tween of style Once has played to its end, or back to its start

    void PlayForward() { play(1); }
    void PlayReverse() { play(-1); }
    void Reset(); // back to the start; a running tween continues from there
    float factor() const { return factor_; }
    void setFactor(float factor); // shows the value at this factor without waiting for a frame
    void finish(float factor = 1); // jumps to this factor and stops, without raising onFinished
    void skip(float seconds); // continues as if this time had passed

    virtual void startFromCurrent() = 0;
    virtual void endAtCurrent() = 0;

    void onEnabled() override { fresh = true; }
    void onStarted() override { show(); } // shows the first value at once: onAnimate() may run only in the next frame
    void onAnimate() override;

    struct Fields;

protected:
    virtual void apply(float share) = 0; // share: from 0 to 1, or beyond if the curve overshoots

private:
    void play(int direction);
    void beginDelay();
    void pass(float seconds);
    void show();
    float factor_ = 0;
    int direction = 1;
    bool fresh = true; // true until the first frame after the tween was enabled or reset
    double delayLeft = 0;
};

// Restarts all visible tweens of the object and its children. Returns the seconds until the last of them ends.
float restartTweens(Object& below);
// Returns the visible tweens of the object and its children that belong to a group; -1: all of them.
std::vector<Tween*> tweensBelow(Object& below, int group = -1);

// Starts a tween of the object from the current value. Adds the tween if the object has none of this class.
template <class T, class V>
T& beginTween(Object& object, float duration, const V& to) {
    T& tween = object.need<T>();
    tween.startFromCurrent();
    tween.duration = duration;
    tween.to = to;
    tween.style = TweenStyle::Once;
    tween.Reset();
    tween.PlayForward();
    return tween;
}

} // namespace engine
