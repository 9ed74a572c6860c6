#pragma once

#include <string>

#include "client/battle/PlayerController.h"

namespace game {

// The hit state of monsters that vanish a second after their death motion, whatever has killed them. A hit neither
// stops their skills nor throws them. `death`: the state of that motion.
Routine HitAndVanish(Ref<PlayerController> unit, HitInfo info, std::string death);

} // namespace game
