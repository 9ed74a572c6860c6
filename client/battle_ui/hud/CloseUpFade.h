#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Fades out a panel of the battle's screen while the camera films the last blow in a close-up.
class CloseUpFade : public Component {
public:
    bool ComesBack = true; // false: once the battle is decided, the panel stays hidden after the close-up

    void onFrame() override;
};

} // namespace game
