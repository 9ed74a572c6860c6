#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Raises its object by the height of the soil, so that the y in the scene file is the object's height above the soil.
// Used for things that belong to a piece but aren't pieces themselves, such as the light of a lantern.
class PlaceOnGround final : public Component {
public:
    void onEnabled() override; // moves the object before it is drawn for the first time
    void onStarted() override; // moves the object if the ground didn't exist yet in onEnabled(), as in a new scene

private:
    void Settle();
    bool isSettled = false;
};

} // namespace game
