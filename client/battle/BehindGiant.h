#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/Vector.h"

// Players see a fight from one side, and a boss hides whoever stands behind him. So in the story nobody stays there: he goes
// around the boss until he is seen, and fights on.
namespace game {

class PlayerController;

std::optional<Vector3> placeInSight(const PlayerController& unit); // nothing: he is seen, or there is no room

} // namespace game
