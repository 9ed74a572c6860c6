#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides its object some time after it was shown, or as soon as an ancestor is hidden.
class DelayDisable final : public Component {
public:
    float Delay = 1; // seconds

    void OnDisable();

    void onEnabled() override;
    void onDisabled() override { OnDisable(); }
};

} // namespace game
