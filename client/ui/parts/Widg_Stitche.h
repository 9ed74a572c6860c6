#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Scrolls the textures of a border around its four sides.
class Widg_Stitche : public Component {
public:
    Ref<TextureWidget> stitche_Left, stitche_Right, stitche_Top, stitche_Bottom;
    float speed = 1;

    void onFrame() override;
};

} // namespace game
