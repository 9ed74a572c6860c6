#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// Fights until an enemy suffers from what only its own fall ends. Then it runs from place to place.
class PlayerController_Fugitive : public PlayerController {
public:
    float RestTime = 1; // seconds between two runs

    Routine SetNextAI() override;

private:
    Vector3 Refuge() const; // the place at the edge that is farthest from all enemies
    bool isRested = true;
};

} // namespace game
