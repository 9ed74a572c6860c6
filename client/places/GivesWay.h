#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// On particles that belong to a thing of a place, such as the flame of a torch: they vanish while it gives way to the
// eye. See PlaceGround::openTo.
class GivesWay final : public Component {
public:
    void openTo(Vector3 eye, Vector3 point, bool isOpen);

private:
    bool isGone = false;
};

} // namespace game
