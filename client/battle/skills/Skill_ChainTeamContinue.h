#pragma once

#include "client/battle/skills/Skill_ChainEnemyContinue.h"

namespace game {

// Heals allies in the same way. All of them get the statuses.
class Skill_ChainTeamContinue : public Skill_ChainEnemyContinue {
public:
    TargetType Target() const override { return TargetType::Team; }
    void OnAllyHeal(PlayerController* unit); // the shot has healed it

protected:
    bool Heals() const override { return true; }
};

} // namespace game
