#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Beside a Sleeper whom not only blows wake, but also noise: each skill of its enemies is one, wherever it strikes. It
// says how much more it stands. Awake, it throws a book at whoever casts one, and goes back to sleep after some time without
// any.
class LightSleeper : public Component {
public:
    float Loud = 0.25f; // what each skill adds; at 1 the unit wakes
    float Fades = 0.15f; // in a second
    float Calms = 0; // the same while it is awake, until it sleeps again at 0
    float Fine = 0; // while it is awake, each skill costs its caster this share of the full health, but never his life
    Ref<Object> Book; // falls on him

    float Noise() const { return noise; }
    float SecondsToWait(int others = 0) const; // until the next skill does not wake it, if so many come before it
    bool CanCalmDown() const; // it is awake, and would sleep again
    bool HasJustNoddedOff() const; // a shot that was on its way does not wake it
    int FineFor(const PlayerController& caster) const; // now
    void onStarted() override;
    void onPhysicsStep() override;

private:
    std::vector<PlayerController*> Listen(); // who has cast a skill
    Task<> Throw(Ref<PlayerController> caster);
    void Mutter() const;
    void WatchAwake();
    void GetUp() const;
    void NodOff();

    float noise = 0, heardUntil = 0;
    bool wasAwake = false;
    float noddedOffAt = -99; // battle time
};

} // namespace game
