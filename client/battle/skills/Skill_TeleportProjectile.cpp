#include "client/battle/skills/Skill_TeleportProjectile.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

Routine Skill_TeleportProjectile::SkillAction() { co_await JumpAndAct(AnimName_Ready); }

REGISTER(Skill_TeleportProjectile, Skill_Projectile) { FIELDS(AnimName_Ready); }

} // namespace game
