#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lets a particle system go on while the game is paused.
class UnscaledTimeParticle final : public Component {
public:
    void onFrame() override;
};

} // namespace game
