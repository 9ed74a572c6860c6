#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Beside a Sleeper whom not only blows wake, but also noise: each skill of its enemies is one, wherever it strikes. It
// says how much more it stands. Awake, it goes back to sleep after some time without any skill.
class LightSleeper : public Component {
public:
    float Loud = 0.25f; // what each skill adds; at 1 the unit wakes
    float Fades = 0.15f; // in a second
    float Calms = 0; // the same while it is awake, until it sleeps again at 0

    float Noise() const { return noise; }
    float SecondsToWait() const; // until the next skill does not wake it
    bool CanCalmDown() const; // it is awake, and would sleep again
    void onStarted() override;
    void onPhysicsStep() override;

private:
    bool Listen(); // whether there was a skill
    void Mutter() const;
    void WatchAwake();
    void GetUp() const;
    void NodOff();

    float noise = 0, heardUntil = 0;
    bool wasAwake = false;
    float noddedOffAt = -99; // battle time
};

} // namespace game
