#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Keeps its object where it is in the world, whatever its parent does.
class TransformLock final : public Component {
public:
    bool lockPosition = false, lockRotation = false;
    bool isAwokeRefresh = true; // true: holdPosition and holdRotation are read from the object when it is shown
    Vector3 holdPosition;
    Quaternion holdRotation;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;
    void onDisabled() override;

private:
    Vector3 initLocalPosition;
    Quaternion initLocalRotation;
};

} // namespace game
