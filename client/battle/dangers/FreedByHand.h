#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Ends what the player's hand can free the unit from: by a touch (endsByTouch in StatusKind.h), or by a friend whom he sends
// to it (endsByFriend).
class FreedByHand : public Component {
public:
    void onPhysicsStep() override;
    void OnTouched(); // by the player's finger: if the unit waits for a friend, whoever is nearest comes
    bool WasJustTouched() const; // and freed by that

private:
    float touchedAt = -99; // battle time
};

} // namespace game
