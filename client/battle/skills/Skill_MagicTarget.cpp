#include "client/battle/skills/Skill_MagicTarget.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

REGISTER(Skill_MagicTarget, Skill_MagicRandom) { FIELDS(skillTarget); }

} // namespace game
