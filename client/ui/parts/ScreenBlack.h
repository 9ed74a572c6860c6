#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Looks for an object named "Cinematic" in each frame until it exists, then hides it.
class ScreenBlack : public Component {
public:
    void onFrame() override;

private:
    bool bDisabled = false;
};

} // namespace game
