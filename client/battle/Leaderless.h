#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Added to a monster when the last key monster has fallen: it runs, and falls a moment later.
class Leaderless : public Component {
public:
    void Follow(PlayerController& leader, float seconds);
    void onPhysicsStep() override;

private:
    Ref<PlayerController> leader;
    float fallsAt = 0; // battle time
};

} // namespace game
