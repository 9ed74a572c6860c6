#pragma once

#include "client/battle/units/LeftAlone.h"

namespace game {

class PlayerController;

// Beside the unit of a monster that sleeps from the beginning of the fight. The first blow wakes it. As long as it sleeps,
// the zone can be cleared without it.
class Sleeper : public LeftAlone {
public:
    bool IsStirring() const; // a skill beside it has disturbed it, and it goes on sleeping
    void onPhysicsStep() override;
    void OnHit() { isStruck = true; }

private:
    bool HearsSkill(const PlayerController& unit) const;
    void Stir(PlayerController& unit);
    void WakeUp();

    bool isAsleep = false, isStruck = false; // since the last step
    float stirredAt = -99; // battle time
};

// It has slept, and somebody has woken it.
class Woken : public Component {
public:
    bool byBlow = false; // and not by noise or a smell
};

} // namespace game
