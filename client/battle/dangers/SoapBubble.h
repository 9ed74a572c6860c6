#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Somebody with the status "Bubble" floats helpless in a soap bubble, which drifts towards the foes. The player's
// finger bursts it: then he falls on those below, and they see stars. If nobody does, it bursts by itself, and the fall
// hurts him.
class SoapBubble : public Component {
public:
    float Height = 0.7f, Drift = 1.8f; // metres above the ground; metres per second
    float Reach = 1.8f; // metres: whom he falls on
    float Dizzy = 2.5f; // seconds for them
    float Amount = 3; // factor of his attack
    float Hurts = 0.35f; // share of his full health that the fall costs him if nobody has helped
    Ref<Object> BurstEffect, LandEffect;

    void onPhysicsStep() override;
    void Burst(PlayerController& unit, bool isHelped);
    bool WasHelped() const { return falls && wasHelped; }
    bool IsUp() const { return height == Height; }

private:
    void Float(PlayerController& unit);
    void Land(PlayerController& unit) const;

    float height = 0, speed = 0; // metres, metres per second downwards
    bool falls = false, wasHelped = false;
};

bool isInBubble(const PlayerController& unit);
bool fallsOn(const PlayerController& unit, const PlayerController& foe); // if the bubble bursts now
bool wouldFallOnFoes(const PlayerController& unit); // on anybody
bool isOverFoes(const PlayerController& unit); // and high enough to fall on him

} // namespace game
