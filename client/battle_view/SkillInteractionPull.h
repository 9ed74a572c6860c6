#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// An arrow that shows where a unit will go. The player drags a finger away from the unit, and the unit goes in the
// opposite direction.
class SkillInteractionPull final : public Component {
public:
    Vector3 TargetDirection{0, 0, 1};

    void StartInteraction(Object* pulled);
    void Pull(Vector3 start, Vector3 current); // positions of the unit and of the finger
    void EndInteraction() {}

private:
    Vector3 capturedPos;
};

} // namespace game
