#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Somebody with the status "Sheet" stands helpless below one. A friend who comes beside him pulls it off.
class UnderSheet : public Component {
public:
    void onPhysicsStep() override;
    void OnTouched(); // by the player's finger: whoever is nearest comes
};

} // namespace game
