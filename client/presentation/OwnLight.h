#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lights all models of its object with mild daylight instead of the scene's light. The guide of the tutorial, for
// example, keeps the same colours in front of an evening scene.
class OwnLight : public Component {
public:
    void onStarted() override;
};

} // namespace game
