#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Scales the widths of all trails of an effect.
class ParticleScaler2 final : public Component {
public:
    void ScaleTrailRenderers(float factor);
};

} // namespace game
