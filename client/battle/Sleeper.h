#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Beside the unit of a monster that sleeps from the beginning of the fight. The first blow wakes it. As long as it sleeps,
// the zone can be cleared without it.
class Sleeper : public Component {
public:
    void onPhysicsStep() override;

private:
    void WakeUp();

    bool isAsleep = false;
};

// It has slept, and somebody has woken it.
class Woken : public Component {};

} // namespace game
