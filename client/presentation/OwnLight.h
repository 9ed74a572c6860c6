#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lights the characters of its object with mild daylight instead of the scene's light. It is for characters that stand
// in front of a screen, such as the guide of the tutorial: an evening sun in the scene behind them would change their
// colours.
class OwnLight : public Component {
public:
    void onStarted() override;
};

} // namespace game
