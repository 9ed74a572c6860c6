#include "client/battle/skills/Skill_ChainTeamContinue.h"

#include "client/battle/Units.h"

namespace game {

void Skill_ChainTeamContinue::OnAllyHeal(PlayerController* unit) {
    if (unit) ReachAlly(*unit);
}

REGISTER(Skill_ChainTeamContinue, Skill_ChainEnemyContinue) { OPERATIONS(OnAllyHeal); }

} // namespace game
