#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Destroys its object after a time or, with ifFinishAnimation, when its clip has ended.
class Effect_Terminator_Timer final : public Component {
public:
    float duration = 1; // seconds
    bool ifFinishAnimation = false;

    void SetDuration(float seconds); // seconds from now until the object is destroyed

    void onCreated() override;
    void onFrame() override;

private:
    double goalTime = 0;
};

} // namespace game
