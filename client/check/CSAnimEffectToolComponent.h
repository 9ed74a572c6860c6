#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"
#include "engine/input/Input.h"

namespace game {

// Plays animations of its unit by keys, to look at their effects. Something has to start KeyCheckerProcess.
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
