#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// Gives an effect the size of what it belongs to.
class EffectScaler : public Component {
public:
    struct ParticleValue {
        float scale = 1, speed = 1, gravity = 0;
    };

    float scale = 1;
    float minScale = 0;

    void SetSize(float size); // relative to the size in the template

    void onCreated() override;

private:
    Vector3 orgScale{1, 1, 1};
    std::vector<Ref<ParticleSystem>> ps;
    std::vector<ParticleValue> orgParticleValues;
};

} // namespace game
