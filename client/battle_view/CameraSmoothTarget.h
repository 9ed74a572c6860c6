#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object smoothly towards the third hero, or the middle between both sides.
class CameraSmoothTarget final : public Component {
public:
    bool quickTargetLook = false;

    void QuickTargetLook() { quickTargetLook = true; } // the next step turns at once

    void onStarted() override;
    void onPhysicsStep() override;

private:
    static Vector3 GetCenterPos(const std::vector<Ref<Object>>& objects);
    std::vector<Ref<Object>> players, monsters;
};

} // namespace game
