#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
} // namespace engine

namespace game {

// Gives some particle systems their size.
class ParticleScaler final : public Component {
public:
    float size = 1;
    std::vector<Ref<ParticleSystem>> ps;

    void UpdateSize();

    void onStarted() override { UpdateSize(); }
};

} // namespace game
