#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace game {

// Base of animations. Calls Apply() in each frame with the elapsed share of `duration`.
class WidgCurveAnimation : public Component {
public:
    // PINGPONG never plays backwards, in spite of its name: the animation stays at its end and never calls Finish().
    MEMBER_ENUM(PLAY_STYLE, ONCE, LOOP, PINGPONG)

    PLAY_STYLE playStyle = PLAY_STYLE::ONCE;
    Curve animationCurve;
    float duration = 1, startDelay = 0;
    bool isPlayOnAwake = true; // plays each time the object is shown

    void Play();
    void onEnabled() override;
    void onFrame() override;

protected:
    virtual void Apply(float share) = 0;
    virtual double Now() const;
    virtual void Finish();

private:
    bool isPlaying = false;
    double startTime = 0;
};

} // namespace game
