#pragma once

#include <vector>

#include "client/battle/PlayerController.h"

namespace game {

// Fights until an enemy suffers from what ends with it. Then it runs from place to place. When it falls or lets go of
// those enemies, they have their skills ready at once.
class PlayerController_Fugitive : public PlayerController {
public:
    float RestTime = 1; // seconds between two runs

    Routine SetNextAI() override;
    void onPhysicsStep() override;
    void OnLetGo();

private:
    Vector3 Refuge() const; // the place at the edge that is farthest from all enemies
    bool isRested = true;
    std::vector<Ref<PlayerController>> robbed;
};

} // namespace game
