#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Beside a Sleeper whom not only blows wake, but also noise: each skill of its enemies is one, wherever it strikes.
class LightSleeper : public Component {
public:
    float Loud = 0.25f; // what each skill adds; at 1 the unit wakes
    float Fades = 0.12f; // in a second

    float Noise() const { return noise; }
    void onStarted() override;
    void onPhysicsStep() override;

private:
    float noise = 0, heardUntil = 0;
};

} // namespace game
