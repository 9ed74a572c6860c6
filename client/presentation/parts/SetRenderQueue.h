#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Changes when the particles of an effect are drawn: higher queues later.
class SetRenderQueue final : public Component {
public:
    int Queue = 3000;

    void onStarted() override;
};

} // namespace game
