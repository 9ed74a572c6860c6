#pragma once

#include "client/battle/units/LeftAlone.h"

namespace game {

class PlayerController;

// Added to a monster that sleeps from the beginning of the fight until a blow wakes it. As long as it sleeps, the zone
// can be won without defeating it.
class Sleeper : public LeftAlone {
public:
    bool IsStirring() const; // a skill near the unit has just disturbed it, but it sleeps on
    void onPhysicsStep() override;
    void OnHit() { isStruck = true; }

private:
    bool HearsSkill(const PlayerController& unit) const;
    void Stir(PlayerController& unit);
    void WakeUp();

    bool isAsleep = false, isStruck = false; // isStruck: a blow has hit the unit since the last step
    float stirredAt = -99; // battle time at which a skill last disturbed the sleep
};

class Woken : public Component {
public:
    bool byBlow = false; // a blow has woken the monster; false: noise, or an ally's cure
};

} // namespace game
