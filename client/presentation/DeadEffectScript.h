#pragma once

#include <utility>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

class GroundMark;

// Dissolves a model when it dies.
class DeadEffectScript final : public Component {
public:
    float seconds = 2; // until the model has disappeared
    Ref<Material> deadMaterial; // drawn with the model's texture; its value "_Value" runs from 0 to 1

    void OnDead();

    void onStarted() override;
    void onFrame() override;

private:
    std::vector<Ref<ObjectRenderer>> renderers;
    std::vector<std::pair<Ref<GroundMark>, Vector3>> marks; // shadows and rings of the model, with their original sizes
    float deadTime = 0;
};

} // namespace game
