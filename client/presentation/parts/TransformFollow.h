#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Leaves its parent and follows it from outside, without its turns. The effect ends after the parent.
class TransformFollow final : public Component {
public:
    Ref<Object> parentObject; // null: the parent at the start

    void onStarted() override;
    void onFrame() override;

private:
    bool isDestroied = false;
};

} // namespace game
