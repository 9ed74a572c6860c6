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
    bool TurnOnDest = false; // shows the objects of the tweens before playing the tweens
    bool TurnOffSelf = false;  // hides the object of this component when the tweens begin

    void OnPlay();
};

} // namespace game
