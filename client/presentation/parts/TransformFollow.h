#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Takes the object out of its parent, and keeps it at the position of `parentObject` without turning it. When
// `parentObject` is destroyed, the object disappears, too.
class TransformFollow final : public Component {
public:
    Ref<Object> parentObject; // the object to follow; if null, the parent

    void onStarted() override;
    void onFrame() override;

private:
    bool isDestroied = false;
};

} // namespace game
