#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// The positions for a party of a certain size: the first one for the first hero, and so on.
class LobbyHeroPositionPreset : public Component {
public:
    std::vector<Ref<Object>> heroPositions;
    Ref<Camera> camera;
};

} // namespace game
