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
    // Called when the player touches the unit. If it needs a friend, the nearest one comes.
    void OnTouched();
    bool WasJustTouched() const; // a touch has freed the unit within the last half second

private:
    float touchedAt = -99; // battle time
};

} // namespace game
