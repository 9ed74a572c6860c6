#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A wall or another large thing that is shown only while its front faces the battle camera, so that it never stands
// between the camera and the fight.
class HideObject final : public Component {
public:
    // True: its front is the side towards the middle of the ground. False: the side of its own forward axis.
    bool UseWorldDirection = true;

    void UpdateVisibility(); // called by the camera in each frame

    void onStarted() override;
};

} // namespace game
