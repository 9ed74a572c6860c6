#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Adds a copy of another object as a child, with the same local position.
class ObjectDuplicate final : public Component {
public:
    Ref<Object> target;
    bool isStartActive = true;
    Ref<Object> newobject; // the copy

    void onStarted() override;
};

} // namespace game
