#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// An effect of an arena that can be played again and again: each time its start object is shown anew.
class ArenaEffectScript : public Component {
public:
    Ref<Object> ArenaEffectContainer, ArenaEffectStartObject;

    void Play();
    void StartTimer(); // shows the start object
};

} // namespace game
