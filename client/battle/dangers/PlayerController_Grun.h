#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// A monster that no hit impresses. It dies in its own way.
class PlayerController_Grun : public PlayerController {
public:
    bool HitMotionFilter(const HitInfo& hit) override { return false; }
    Routine Hit(HitInfo info) override;
};

} // namespace game
