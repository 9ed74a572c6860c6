#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// When the player touches the collider on its object, hides and shows another object to restart its effects.
class ClickActive : public Component {
public:
    Ref<Object> activeObject;

    void onFrame() override;
};

} // namespace game
