#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Moves a texture steadily across its object's mesh.
class Animation_TextureOffset final : public Component {
public:
    std::string textureName = "_MainTex";
    Vector2 speed{0.1f, 0}; // widths and heights of the texture per second

    void onStarted() override;
    void onFrame() override;

private:
    Vector2 offset;
};

} // namespace game
