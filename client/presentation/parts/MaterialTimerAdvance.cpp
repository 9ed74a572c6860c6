/*
 * Drives one shader value through a TimerRamp. onStarted gathers the materials and sets up the
 * ramp, TimerStart lets it run, and onFrame writes the value until EndPass repeats, stops or
 * destroys.
 */
#include "client/presentation/parts/MaterialTimerAdvance.h"

#include <cmath>

#include "client/presentation/parts/MaterialTimer.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"

namespace game {

void MaterialTimerAdvance::onStarted() {
    property = Name("_TimerValue" + std::to_string(timerID));
    materials = MaterialTimer::MaterialsOf(object());
    ramp.way = static_cast<TimerRamp::Way>(type);
    ramp.Restart();
    if (isAutoStart) TimerStart();
    if (type == TYPE::FADE_OUT_IN) ramp.value = 1;
}

void MaterialTimerAdvance::TimerStart() {
    ramp.Restart();
    bTimerStarted = true;
}

void MaterialTimerAdvance::OnePlay(float once) {
    bOneShotPlay = true;
    orgSpeed = std::exchange(speed, once);
    ramp.Restart();
}

void MaterialTimerAdvance::onFrame() {
    // Taken before the ramp advances, so the ramp's starting value is drawn first. With power 2, a
    // ramp value of 0.5 is drawn as 0.25.
    const float seen = std::pow(clamp01(ramp.value), power);
    if (startDelay > 0) startDelay -= frameTime();
    else if (bTimerStarted && ramp.Advance(frameTime(), speed, speed2)) EndPass();
    setAll(materials, property, seen);
}

void MaterialTimerAdvance::EndPass() {
    // Returns at once, because nothing else matters for an object that is going away.
    if (isAutoDelete) return object().destroy();
    if (isLoop) ramp.Repeat();
    else bTimerStarted = false;
    if (std::exchange(bOneShotPlay, false)) speed = orgSpeed;
}

REGISTER(MaterialTimerAdvance, Component) {
    FIELDS(type, timerID, startDelay, speed, speed2, power, isAutoStart, isLoop, isAutoDelete);
    OPERATIONS(TimerStart, OnePlay);
}

} // namespace game
