#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Takes its object out of its parent. From then on the object follows the parent's position, but not its rotation. The
// effect ends when the parent is destroyed.
class TransformFollow final : public Component {
public:
    Ref<Object> parentObject; // the object to follow; if null, the parent

    void onStarted() override;
    void onFrame() override;

private:
    bool isDestroied = false;
};

} // namespace game
