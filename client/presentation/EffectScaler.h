#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// Sizes an effect with its particles. Sizes are relative to the template's, so they do not add up.
class EffectScaler final : public Component {
public:
    float scale = 1, minScale = 0;

    void SetSize(float size);
    void SetHeight(float height) { SetSize(height); } // of the unit that carries the effect

    void onCreated() override;

private:
    struct ParticleValue {
        Ref<ParticleSystem> system;
        float gravity = 1;
    };
    Vector3 orgScale;
    std::vector<ParticleValue> orgParticleValues;
};

} // namespace game
