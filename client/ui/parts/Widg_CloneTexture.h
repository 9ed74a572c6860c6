#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
class TextureWidget;
} // namespace engine

namespace game {

// Copies the texture of `target` each time this object is shown, and optionally the material, shader and colour.
class Widg_CloneTexture : public Component {
public:
    Ref<TextureWidget> target;
    bool withMaterial = true, withShader = true, withColor = true;

    Widg_CloneTexture();
    ~Widg_CloneTexture() override;
    void onEnabled() override;

private:
    std::unique_ptr<Material> own; // copy of this widget's material with the target's shader
};

} // namespace game
