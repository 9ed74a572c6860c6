#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The arrow that the player stretches to say where a unit is pulled.
class SkillInteractionPull final : public Component {
public:
    Vector3 TargetDirection{0, 0, 1};

    void StartInteraction(Object* pulled);
    void Pull(Vector3 start, Vector3 current); // where the finger began, and where it is
    void EndInteraction() {}

private:
    Vector3 capturedPos;
};

} // namespace game
