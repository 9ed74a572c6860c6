#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sets the render queue of an effect's particles. Higher queues are drawn later.
class SetRenderQueue final : public Component {
public:
    int Queue = 3000;

    void onStarted() override;
};

} // namespace game
