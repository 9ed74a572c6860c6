#pragma once

#include "client/battle/skills/Skill_ChainEnemyContinue.h"

namespace game {

// Like Skill_ChainEnemyContinue, but the shots heal allies and give them the skill's statuses.
class Skill_ChainTeamContinue : public Skill_ChainEnemyContinue {
public:
    TargetType Target() const override { return TargetType::Team; }
    void OnAllyHeal(PlayerController* unit);

protected:
    bool Heals() const override { return true; }
};

} // namespace game
