#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves the texture of its object's mesh sideways, also while the game is paused.
class CSOffsetAnimation final : public Component {
public:
    float Speed = 1; // widths of the texture per second

    void onFrame() override;
};

} // namespace game
