/*
 * Declares a component that follows the texture of another widget, late in each frame.
 */
#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

class UITextureReferenced : public Component {
public:
    Ref<TextureWidget> ReferenceTexture;
    void onLateFrame() override;
};

} // namespace game
