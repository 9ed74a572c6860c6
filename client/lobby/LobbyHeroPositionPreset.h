#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Where the heroes of a party stand. There is a preset for each number of heroes.
class LobbyHeroPositionPreset : public Component {
public:
    std::vector<Ref<Object>> heroPositions;
    Ref<Camera> camera;
};

} // namespace game
