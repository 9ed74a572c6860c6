#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Moves its object once, when it starts: x and y are those of `basePos`, times width / height of the screen.
class TextureAutoResizer : public Component {
public:
    Vector2 basePos; // position on a square screen

    void onStarted() override;
};

} // namespace game
