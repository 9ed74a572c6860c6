#pragma once

#include <utility>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

class GroundMark;

// Lets a model fall to pieces when it dies.
class DeadEffectScript final : public Component {
public:
    float seconds = 2; // until nothing is left
    Ref<Material> deadMaterial; // keeps the model's picture; "_Value" runs from 0 to 1

    void OnDead();

    void onStarted() override;
    void onFrame() override;

private:
    std::vector<Ref<ObjectRenderer>> renderers;
    std::vector<std::pair<Ref<GroundMark>, Vector3>> marks; // with their sizes
    float deadTime = 0;
};

} // namespace game
