#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sets the shader values "_CropStart" and "_CropEnd" of its object's material in each frame.
class Effect_CropMaterial final : public Component {
public:
    float cropStart = 0, cropEnd = 1;

    void onFrame() override;
};

} // namespace game
