#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Ends statuses that the player can end by hand: by a touch on the unit (endsByTouch in StatusKind.h), or by a friend
// whom he sends to it (endsByFriend).
class FreedByHand : public Component {
public:
    void onPhysicsStep() override;
    // Called when the player touches the unit. Ends its status, or sends the nearest ally to help.
    void OnTouched();
    bool WasJustTouched() const;

private:
    float touchedAt = -99; // battle time
};

} // namespace game
