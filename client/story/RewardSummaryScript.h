#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The progress of an act's chapter mission, on the panel over the story's map.
class RewardSummaryScript : public Component {
public:
    void Initialize();
    void ActiveShow(bool bActive);
    void CalculatValue();
};

} // namespace game
