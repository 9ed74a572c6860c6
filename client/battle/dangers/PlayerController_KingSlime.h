#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// A monster that stays where it is and only casts skills.
class PlayerController_KingSlime : public PlayerController {
public:
    Routine DoNextAI() override;
    bool CanBeAttack(const Object* target) const override { return false; }
    void SelectTarget(Object* target) override { selectedTarget = target; }
    Routine Hit(HitInfo info) override;
};

} // namespace game
