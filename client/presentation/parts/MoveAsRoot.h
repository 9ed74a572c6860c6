#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves its object by the root motion of the first Animator among the object and its children.
class MoveAsRoot final : public Component {
public:
    float moveSpeed = 1;

    void onLateFrame() override;
};

} // namespace game
