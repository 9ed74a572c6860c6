#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sets its object on the ground of the place, as a PlacePiece is: its height counts from the soil below it. For lights and
// others that belong to a piece, but are no pieces themselves.
class PlaceOnGround final : public Component {
public:
    void onEnabled() override; // before it is seen, also if a scene of the story shows it later
    void onStarted() override; // the ground of a new scene is there

private:
    void Settle();
    bool isSettled = false;
};

} // namespace game
