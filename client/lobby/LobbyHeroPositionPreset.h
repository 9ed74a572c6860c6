#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Places for a number of heroes, in their order.
class LobbyHeroPositionPreset : public Component {
public:
    std::vector<Ref<Object>> heroPositions;
    Ref<Camera> camera;
};

} // namespace game
