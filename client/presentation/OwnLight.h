#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lights all models of its object with mild daylight instead of the scene's light.
class OwnLight : public Component {
public:
    void onStarted() override;
};

} // namespace game
