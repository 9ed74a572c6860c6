#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows only the part of its object's material between cropStart and cropEnd, from 0 to 1 along the material.
class Effect_CropMaterial final : public Component {
public:
    float cropStart = 0, cropEnd = 1;

    void onFrame() override;
};

} // namespace game
