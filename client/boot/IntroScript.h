#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Plays the story of a stage when its scene opens.
class IntroScript : public Component {
public:
    int scenarioAct = 0, scenarioStage = 0;

    void onStarted() override;
};

} // namespace game
