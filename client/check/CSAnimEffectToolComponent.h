#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"
#include "engine/input/Input.h"

namespace game {

// Plays an animation of the unit when a key is pressed, for developers who look at its effects. Keys work only after a
// call of KeyCheckerProcess.
class CSAnimEffectToolComponent : public Component {
public:
    struct SAnimEffectInfo {
        std::string animName;
        Key keyBindings{};
    };
    std::vector<SAnimEffectInfo> animEffectLists;

    const std::vector<SAnimEffectInfo>& ANIM_EFFECTS() const { return animEffectLists; }
    Task<> KeyCheckerProcess();
};

} // namespace game
