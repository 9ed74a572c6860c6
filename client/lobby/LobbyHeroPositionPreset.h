#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// The positions for a party that has as many heroes as heroPositions has entries.
class LobbyHeroPositionPreset : public Component {
public:
    std::vector<Ref<Object>> heroPositions;
    Ref<Camera> camera;
};

} // namespace game
