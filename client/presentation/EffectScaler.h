#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// Scales an effect and its particles. Each size is relative to the size of the template, not to the last size.
class EffectScaler final : public Component {
public:
    float scale = 1, minScale = 0;

    void SetSize(float size);
    void SetHeight(float height) { SetSize(height); } // called by units, with the size that fits around them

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
