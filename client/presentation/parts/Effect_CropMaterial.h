#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows only a part of a material, between two shares of its length.
class Effect_CropMaterial final : public Component {
public:
    float cropStart = 0, cropEnd = 1;

    void onFrame() override;
};

} // namespace game
