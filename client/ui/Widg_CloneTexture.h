#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
class TextureWidget;
} // namespace engine

namespace game {

// The texture widget on its object takes over another one's picture each time it is shown.
class Widg_CloneTexture : public Component {
public:
    Ref<TextureWidget> target;
    bool withMaterial = true, withShader = true, withColor = true;

    Widg_CloneTexture();
    ~Widg_CloneTexture() override;
    void onEnabled() override;

private:
    std::unique_ptr<Material> own; // with the shader alone
};

} // namespace game
