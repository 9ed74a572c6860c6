#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lets a cloud drift to the left, and come back from the right.
class WorldMap_Cloud_Move : public Component {
public:
    float speed = 0.1f; // metres in each physics step

    void onPhysicsStep() override;
};

} // namespace game
