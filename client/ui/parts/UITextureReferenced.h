#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Copies the texture of another widget every frame.
class UITextureReferenced : public Component {
public:
    Ref<TextureWidget> ReferenceTexture;
    void onLateFrame() override;
};

} // namespace game
