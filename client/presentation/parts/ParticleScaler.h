#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
} // namespace engine

namespace game {

// Sets the size of the particles of several systems.
class ParticleScaler final : public Component {
public:
    float size = 1;
    std::vector<Ref<ParticleSystem>> ps;

    void UpdateSize();

    void onStarted() override { UpdateSize(); }
};

} // namespace game
