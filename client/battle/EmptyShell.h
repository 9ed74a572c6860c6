#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Beside the unit of a suit of armour. Nobody is in it, and it cannot follow anybody: once its friends have fallen, it
// falls to pieces. Otherwise the player would have to wait until it is beaten.
class EmptyShell final : public Component {
public:
    void onPhysicsStep() override;

private:
    float aloneSince = 0; // battle time; 0: it is not alone
};

} // namespace game
