#include "client/battle/skills/Skill_TeleportHeal.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

Routine Skill_TeleportHeal::SkillAction() { co_await JumpAndAct(AnimName_Ready); }

REGISTER(Skill_TeleportHeal, Skill_Heal) { FIELDS(AnimName_Ready); }

} // namespace game
