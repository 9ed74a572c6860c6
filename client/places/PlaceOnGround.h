#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Puts its object on the ground: its height then counts from the soil below it, as that of a PlacePiece. For things
// that belong to a piece but are none, such as the light of a lantern.
class PlaceOnGround final : public Component {
public:
    void onEnabled() override; // in time for its first frame, also if a scene of the story shows it later
    void onStarted() override; // in a new scene, the ground may not exist before

private:
    void Settle();
    bool isSettled = false;
};

} // namespace game
