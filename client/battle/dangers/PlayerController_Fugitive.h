#pragma once

#include <vector>

#include "client/battle/PlayerController.h"

namespace game {

// A thief. It fights until it has robbed a hero, who then has a status such as Spoonless. From then on it runs from
// place to place. When it dies or gives everything back, the skills of all robbed heroes are charged.
class PlayerController_Fugitive : public PlayerController {
public:
    float RestTime = 1; // seconds between two runs

    Routine SetNextAI() override;
    void onPhysicsStep() override;
    void OnLetGo();

private:
    Vector3 Refuge() const; // the point near the edge of the ground that is farthest from all enemies
    bool isRested = true;
    std::vector<Ref<PlayerController>> robbed;
};

} // namespace game
