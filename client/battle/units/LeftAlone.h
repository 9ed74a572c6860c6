#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Marks a monster that heroes attack only on the player's order, such as one that sleeps. A zone can be won without its
// death.
class LeftAlone : public Component {};

} // namespace game
