#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Tween;
}

namespace game {

// For a button that moves other things.
class CSPlayTweenEvent : public Component {
public:
    std::vector<Ref<Tween>> destTweener;
    bool bReverse = false;   // back from what is seen now
    bool TurnOnDest = false; // shows them first
    bool TurnOffSelf = false;

    void OnPlay();
};

} // namespace game
