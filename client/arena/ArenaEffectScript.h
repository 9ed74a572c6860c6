#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A particle effect in the arena. The battle screen plays it each time all attacks become stronger.
class ArenaEffectScript : public Component {
public:
    Ref<Object> ArenaEffectContainer, ArenaEffectStartObject;

    void Play();
    void StartTimer(); // called by Play() after 0.01 seconds; restarts the particles
};

} // namespace game
