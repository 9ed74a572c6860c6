#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object smoothly towards the third hero, or the middle between both sides.
class CameraSmoothTarget final : public Component {
public:
    bool quickTargetLook = false;

    using Objects = std::vector<Ref<Object>>;
    static Vector3 GetCenterPos(const Objects& objects); // the origin without any
    static Vector3 GetMinPos(const Objects& objects);    // the lowest and the highest value on each axis
    static Vector3 GetMaxPos(const Objects& objects);

    void QuickTargetLook() { quickTargetLook = true; } // the next step turns at once

    void onStarted() override;
    void onPhysicsStep() override;

private:
    Objects players, monsters;
};

} // namespace game
