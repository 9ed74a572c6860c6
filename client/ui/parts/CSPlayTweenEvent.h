#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Tween;
}

namespace game {

// Plays tweens of other objects when a button calls OnPlay.
class CSPlayTweenEvent : public Component {
public:
    std::vector<Ref<Tween>> destTweener;
    bool bReverse = false;   // plays the tweens backwards from the current value
    bool TurnOnDest = false; // shows the objects of the tweens first
    bool TurnOffSelf = false;  // hides its own object afterwards

    void OnPlay();
};

} // namespace game
