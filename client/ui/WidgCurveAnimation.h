#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace game {

// Base of animations that follow a curve.
class WidgCurveAnimation : public Component {
public:
    MEMBER_ENUM(PLAY_STYLE, ONCE, LOOP, PINGPONG) // PINGPONG never plays back or finishes: it stays at the end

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
