#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Adds a copy of another object as a child, at the same local place.
class ObjectDuplicate final : public Component {
public:
    Ref<Object> target;
    bool isStartActive = true;
    Ref<Object> newobject; // the copy

    void onStarted() override;
};

} // namespace game
