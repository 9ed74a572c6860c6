#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Beside a unit that only the player's hand sends somebody against, and without which a zone can be cleared.
class LeftAlone : public Component {};

} // namespace game
