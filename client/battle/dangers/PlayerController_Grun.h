#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// A monster that does not flinch when it is hit. When it dies, it plays the animation "Die" instead of falling down.
class PlayerController_Grun : public PlayerController {
public:
    bool HitMotionFilter(const HitInfo& hit) override { return false; }
    Routine Hit(HitInfo info) override;
};

} // namespace game
