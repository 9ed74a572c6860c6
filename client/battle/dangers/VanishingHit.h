#pragma once

#include <string>

#include "client/battle/PlayerController.h"

namespace game {

// The state Hit of monsters that vanish a second after their death animation, whatever has killed them. No hit throws
// them or knocks them down. `death`: the animator's state for their death.
Routine HitAndVanish(Ref<PlayerController> unit, HitInfo info, std::string death);

} // namespace game
