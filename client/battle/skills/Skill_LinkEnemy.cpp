#include "client/battle/skills/Skill_LinkEnemy.h"

#include "client/battle/PlayerController.h"

namespace game {

REGISTER(Skill_LinkEnemy, Skill_LinkTeam) {}

} // namespace game
