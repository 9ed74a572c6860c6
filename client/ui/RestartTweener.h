#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Restarts the tweens on its object each time it is shown.
class RestartTweener : public Component {
public:
    void onEnabled() override;
};

} // namespace game
