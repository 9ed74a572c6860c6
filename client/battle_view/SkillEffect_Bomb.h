#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows a counter in the last seconds before a bomb explodes.
class SkillEffect_Bomb final : public Component {
public:
    Ref<Object> CounterObject;
    float CountTime = 3; // seconds

    void SetDuration(float seconds); // time until the bomb explodes
    void ShowCounter();
};

} // namespace game
