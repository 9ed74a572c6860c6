#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A part of an effect that shakes the battle camera each time it is shown.
class ShakeScript final : public Component {
public:
    // Seconds until the shake begins, its strength, and its length in seconds.
    float StartTime = 0, Intensity = 0.1f, Duration = 1;

    void DoShake();

    void onEnabled() override;
};

} // namespace game
