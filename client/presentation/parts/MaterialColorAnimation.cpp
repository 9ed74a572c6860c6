#include "client/presentation/parts/MaterialColorAnimation.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/core/Time.h"

namespace game {

void MaterialColorAnimation::onStarted() { materials = firstMaterials(object(), true); }

void MaterialColorAnimation::onEnabled() {
    if (isAutoStart) TimerStart();
}

void MaterialColorAnimation::TimerStart() {
    ramp.way = type == TYPE::PINGPONG ? TimerRamp::Way::UpAndDown : TimerRamp::Way::Up;
    ramp.Restart();
    bTimerStarted = true;
    bakStartDelay = startDelay;
}

void MaterialColorAnimation::OnePlay(float once) {
    bOneShotPlay = true;
    orgSpeed = std::exchange(speed, once);
    ramp.Restart();
}

void MaterialColorAnimation::onFrame() {
    const Color seen = mix(colorA, colorB, std::pow(clamp01(ramp.value), power));
    if (bakStartDelay > 0) bakStartDelay -= frameTime();
    else if (bTimerStarted && ramp.Advance(frameTime(), speed, speed2)) EndPass();
    setAll(materials, "_Color", seen);
}

void MaterialColorAnimation::EndPass() {
    if (isLoop) ramp.Repeat();
    else bTimerStarted = false;
    if (std::exchange(bOneShotPlay, false)) speed = orgSpeed;
}

REGISTER(MaterialColorAnimation, Component) {
    FIELDS(type, colorA, colorB, startDelay, speed, speed2, power, isAutoStart, isLoop);
    OPERATIONS(TimerStart, OnePlay);
}

} // namespace game
