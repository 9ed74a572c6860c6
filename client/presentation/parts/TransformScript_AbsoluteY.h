#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Keeps its object at the height `offset` in the world.
class TransformScript_AbsoluteY final : public Component {
public:
    float offset = 0;

    void onStarted() override { onFrame(); }
    void onFrame() override;
};

} // namespace game
