#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// For particles that belong to a piece of a place, such as the flame of a torch. Hides them while PlaceGround::openTo()
// lets the camera see through that piece.
class GivesWay final : public Component {
public:
    void openTo(Vector3 eye, Vector3 point, bool isOpen);

private:
    bool isGone = false;
};

} // namespace game
