#include "client/battle/skills/Skill_ChainTeam.h"

#include "client/battle/Units.h"

namespace game {

void Skill_ChainTeam::OnAllyHeal(PlayerController* unit) {
    if (unit && inSkillAction) ReachAlly(*unit);
}

REGISTER(Skill_ChainTeam, Skill_ChainEnemy) { OPERATIONS(OnAllyHeal); }

} // namespace game
