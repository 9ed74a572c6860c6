#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// An arrow that the player stretches like a sling. The unit will move along TargetDirection, away from the finger.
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
