#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class TextureAutoResizer : public Component {
public:
    Vector2 basePos; // on a square screen

    void onStarted() override;
};

} // namespace game
