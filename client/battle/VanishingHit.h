#pragma once

#include <string>

#include "client/battle/PlayerController.h"

namespace game {

// The hit state of monsters that vanish a second after their death motion, whatever has killed them. A hit neither
// stops their skills nor throws them. `fade`: seconds until the death motion has taken over.
Routine HitAndVanish(Ref<PlayerController> unit, HitInfo info, std::string death);

} // namespace game
