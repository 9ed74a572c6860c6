#include "client/battle/skills/Skill_SummonState_Enemy.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

REGISTER(Skill_SummonState_Enemy, Skill_SummonState) {}

} // namespace game
