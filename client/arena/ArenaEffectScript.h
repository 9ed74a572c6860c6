#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// An effect in the ring of the arena. Each call of Play hides its start object and shows it again, so that the
// particles begin anew.
class ArenaEffectScript : public Component {
public:
    Ref<Object> ArenaEffectContainer, ArenaEffectStartObject;

    void Play();
    void StartTimer(); // called shortly after Play; shows the start object
};

} // namespace game
