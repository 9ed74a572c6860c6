#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/motion/Curve.h"

namespace engine {

ENUM(Easing, Linear, In, Out, InOut);
ENUM(TweenStyle, Once, Loop, PingPong);

// Changes something of its object over time. While it is enabled it runs; at its end it switches itself off.
// It knows its place as a factor from 0 to 1 and always goes on from there: calls on a running one restart
// nothing, and in reverse it ends at exactly 0. It runs on real time, also while the game is paused.
class Tween : public Component {
public:
    float duration = 0.3f; // 0: it jumps
    float delay = 0;       // before it starts to run
    Easing easing = Easing::Linear;
    Curve curve; // applied to the eased factor
    TweenStyle style = TweenStyle::Once;
    int group = 0;
    bool gameTime = false;
    Event onFinished; // with the tween, at either end; playing towards an end where it stands raises it again

    void PlayForward() { play(1); }
    void PlayReverse() { play(-1); }
    void Reset(); // to its start, at once; it goes on from there if it was running
    float factor() const { return factor_; }
    void setFactor(float factor);  // shown at once
    void finish(float factor = 1); // shown at once, and it stands there

    virtual void startFromCurrent() = 0; // what is seen now becomes the start, or the end
    virtual void endAtCurrent() = 0;

    void onEnabled() override { fresh = true; }
    void onAnimate() override;

    struct Fields;

protected:
    virtual void apply(float share) = 0; // beyond 0..1 if the curve goes there

private:
    void play(int direction);
    void show();
    float factor_ = 0;
    int direction = 1;
    bool fresh = true; // has not run in a frame since it was switched on
    double waits = 0;
};

// Every tween under an object that is shown starts anew. Answers how long the longest takes.
float restartTweens(Object& below);
// Tweens of a group, -1: all.
std::vector<Tween*> tweensBelow(Object& below, int group = -1);

} // namespace engine
