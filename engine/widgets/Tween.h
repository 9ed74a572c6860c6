#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/motion/Curve.h"

namespace engine {

ENUM(Easing, Linear, In, Out, InOut);
ENUM(TweenStyle, Once, Loop, PingPong);

// Changes a property of its object over time. It runs while it is enabled and disables itself at its end. Its progress is a
// factor from 0 to 1, and playing always continues from there; only Reset() restarts it. In reverse it ends at exactly 0.
// It uses real time, so it also runs while the game is paused.
class Tween : public Component {
public:
    float duration = 0.3f; // seconds; 0: jumps to the end
    float delay = 0; // seconds before it starts to run
    Easing easing = Easing::Linear;
    Curve curve; // applied to the eased factor
    TweenStyle style = TweenStyle::Once;
    int group = 0;
    bool gameTime = false;
    EventWith<Tween> onFinished; // at either end; playing towards the end where it already is raises it again

    void PlayForward() { play(1); }
    void PlayReverse() { play(-1); }
    void Reset(); // back to its start; a running one continues from there
    float factor() const { return factor_; }
    void setFactor(float factor); // applied at once
    void finish(float factor = 1); // applied at once, and it stops
    void skip(float seconds); // as if so much time had passed

    virtual void startFromCurrent() = 0; // takes the current value as the start
    virtual void endAtCurrent() = 0; // and as the end

    void onEnabled() override { fresh = true; }
    void onStarted() override { show(); } // animation comes too late for the frame in which its object appears
    void onAnimate() override;

    struct Fields;

protected:
    virtual void apply(float share) = 0; // outside of 0..1 if the curve overshoots

private:
    void play(int direction);
    void wait();
    void pass(float seconds);
    void show();
    float factor_ = 0;
    int direction = 1;
    bool fresh = true; // has not run in a frame since it was enabled
    double waits = 0;
};

// Restarts all visible tweens of a subtree. Returns the duration of the longest.
float restartTweens(Object& below);
// The visible tweens of a group, or all with group -1.
std::vector<Tween*> tweensBelow(Object& below, int group = -1);

// Restarts the tween of the object, or a new one, from the current value.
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
