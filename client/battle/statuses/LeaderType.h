#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"

namespace game {

// The value that a leader skill raises.
ENUM(LeaderType, None, AttackPointUp, DefPointUp, HPMaximumUp, CriticalUp, CriticalDamageUp, TakeHealUp, ResistUp,
     HitRateUp, AttackSpeedUp, MoveSpeedUp);

} // namespace game
