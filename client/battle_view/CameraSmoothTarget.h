#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object smoothly towards the third hero, or towards the middle between both sides if there are fewer heroes.
class CameraSmoothTarget final : public Component {
public:
    bool quickTargetLook = false;

    using Objects = std::vector<Ref<Object>>;
    static Vector3 GetCenterPos(const Objects& objects); // the origin if there are none
    static Vector3 GetMinPos(const Objects& objects); // the lowest value on each axis
    static Vector3 GetMaxPos(const Objects& objects);

    void QuickTargetLook() { quickTargetLook = true; } // the next physics step turns the object at once

    void onStarted() override;
    void onPhysicsStep() override;

private:
    Objects players, monsters;
};

} // namespace game
