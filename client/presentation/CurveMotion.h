#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Object.h"
#include "engine/motion/Curve.h"

namespace game {

// Moves, turns or scales objects from one value to another. A curve sets the progress over time.
struct CurveMotion {
    MEMBER_ENUM(ANIMATION_TYPE, LOCAL_POSITION, WORLD_POSITION, ROTATION, SCALE);
    MEMBER_ENUM(PLAY_STYLE, ONCE, LOOP, PINGPONG); // PINGPONG needs an animationCurve with after=Reflect
    Vector3 from, to;
    ANIMATION_TYPE animationType = ANIMATION_TYPE::LOCAL_POSITION;
    PLAY_STYLE playStyle = PLAY_STYLE::ONCE;
    Curve animationCurve;
    float duration = 1, startDelay = 0; // seconds; with LOOP, the delay comes before each repetition
    bool isPlayOnAwake = true;          // plays each time the object is shown
    bool ignoreTimeScale = false;       // goes on while the game is paused

    bool isPlaying = false;
    double startTime = 0;

    void Start();
    std::optional<Vector3> Advance(); // the value of this frame; nothing during the delay and after the end
    Vector3 At(float share) const;
    void Apply(Object& target, Vector3 value) const;

private:
    double Now() const;
};

} // namespace game
