#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides the particles on its object, such as the flame of a torch, while PlaceGround::openTo() makes the scenery around
// them transparent.
class GivesWay final : public Component {
public:
    void openTo(Vector3 eye, Vector3 point, bool isOpen);

private:
    bool isGone = false;
};

} // namespace game
