#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Places its object in proportion to the width-to-height ratio of the screen, once.
class TextureAutoResizer : public Component {
public:
    Vector2 basePos; // position on a square screen

    void onStarted() override;
};

} // namespace game
