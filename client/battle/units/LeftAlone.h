#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Marks a monster that heroes attack only on the player's order, such as a sleeping monster. The player can win a zone
// without its death.
class LeftAlone : public Component {};

} // namespace game
