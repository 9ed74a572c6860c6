#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The tweens on its object run each time it is shown.
class RestartTweener : public Component {
public:
    void onEnabled() override;
};

} // namespace game
