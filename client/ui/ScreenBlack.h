#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides what "Cinematic" covers the scene with, as soon as it is there.
class ScreenBlack : public Component {
public:
    void onFrame() override;

private:
    bool bDisabled = false;
};

} // namespace game
