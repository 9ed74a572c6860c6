#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Makes a sleeping monster (Sleeper) wake from noise. Each skill of a hero is noise, wherever it strikes, and the
// monster says how many more skills will wake it. While it is awake, it throws a book at everybody who casts a skill.
// After some time without skills it falls asleep again.
class LightSleeper : public Component {
public:
    float Loud = 0.25f; // noise of each skill; at 1 the unit wakes
    float Fades = 0.15f; // noise that fades per second while the unit sleeps
    // Noise that fades per second while the unit is awake. When no noise is left, it falls asleep again. 0: it stays
    // awake.
    float Calms = 0;
    // While the unit is awake, each skill costs its caster this share of his full health, but never his life.
    float Fine = 0;
    Ref<Object> Book; // template of the book that falls on the caster

    float Noise() const { return noise; }
    // Returns the seconds until a skill would no longer wake the unit. `others`: skills that heroes will cast before
    // that one.
    float SecondsToWait(int others = 0) const;
    bool CanCalmDown() const; // the unit is awake, and falls asleep again if nobody casts a skill
    bool HasJustNoddedOff() const; // true for a moment, in which shots that are still in the air don't wake the unit
    int FineFor(const PlayerController& caster) const; // health that a skill would cost the caster now; 0: none
    void onStarted() override;
    void onPhysicsStep() override;

private:
    std::vector<PlayerController*> Listen(); // returns who has cast a skill since the last call
    Task<> Throw(Ref<PlayerController> caster);
    void Mutter() const;
    void WatchAwake();
    void SayWhatWokeIt() const;
    void NodOff();

    float noise = 0, heardUntil = 0;
    bool wasAwake = false;
    float noddedOffAt = -99; // battle time
};

} // namespace game
