#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides the object "Cinematic", which covers the scene, as soon as it exists.
class ScreenBlack : public Component {
public:
    void onFrame() override;

private:
    bool bDisabled = false;
};

} // namespace game
