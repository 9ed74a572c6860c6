#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// When it starts, moves its object to `basePos` multiplied by the aspect ratio of the screen.
class TextureAutoResizer : public Component {
public:
    Vector2 basePos; // position on a square screen

    void onStarted() override;
};

} // namespace game
