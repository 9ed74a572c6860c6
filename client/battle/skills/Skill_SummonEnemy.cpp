#include "client/battle/skills/Skill_SummonEnemy.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

REGISTER(Skill_SummonEnemy, Skill_Summon) {}

} // namespace game
