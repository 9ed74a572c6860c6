#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class EnvironmentScript;

// Moves the shadows on the ground together with the light map that shades the units.
class GroundLargeShadowAnimation final : public Component {
public:
    void onStarted() override;
    void onFrame() override;

private:
    Ref<EnvironmentScript> env;
    std::vector<Ref<MeshRenderer>> myMeshs1;
};

} // namespace game
