#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"
#include "engine/input/Input.h"

namespace game {

// For developers who look at the effects of a unit: plays one of its animations when a key is pressed. It works from
// the first call of KeyCheckerProcess on.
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
