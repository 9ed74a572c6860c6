#include "client/battle/skills/Skill_CurseTeam.h"
#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

REGISTER(Skill_CurseTeam, Skill_Curse) {}

} // namespace game
