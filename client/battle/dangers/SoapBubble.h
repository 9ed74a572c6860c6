#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// A hero with the status "Bubble" floats helpless in a soap bubble, which drifts towards his enemies. If the player
// touches it, it bursts, and the hero falls on the enemies below, who are hurt and stunned. Otherwise it bursts when
// the status ends, and the fall hurts the hero.
class SoapBubble : public Component {
public:
    float Height = 0.7f, Drift = 1.8f; // Height: metres above the ground. Drift: metres per second
    float Reach = 1.8f; // metres around the hero in which his fall strikes enemies
    float Dizzy = 2.5f; // seconds for which the fall stuns the struck enemies
    float Amount = 3; // damage of the fall, as a multiple of the hero's attack
    // If the player doesn't touch the bubble in time, the hero loses this share of his full health.
    float Hurts = 0.35f;
    Ref<Object> BurstEffect, LandEffect;

    void onPhysicsStep() override;
    void Burst(PlayerController& unit, bool isHelped);
    bool WasHelped() const { return falls && wasHelped; }
    bool IsUp() const { return height == Height; }

private:
    void Float(PlayerController& unit);
    void Land(PlayerController& unit) const;

    float height = 0, speed = 0; // height: metres. speed: metres per second, downwards
    bool falls = false, wasHelped = false;
};

bool isInBubble(const PlayerController& unit);
// Whether the unit would fall on `foe` if the unit's bubble burst now.
bool fallsOn(const PlayerController& unit, const PlayerController& foe);
bool wouldFallOnFoes(const PlayerController& unit); // fallsOn() is true for at least one enemy
// Whether the bubble floats at its full height, over the place where the enemies stand closest together.
bool isOverFoes(const PlayerController& unit);

} // namespace game
