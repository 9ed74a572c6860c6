#pragma once

#include "client/battle/skills/Skill_ChainEnemy.h"

namespace game {

// Heals chains of allies. Those who are healed before the cast ends also get the statuses.
class Skill_ChainTeam : public Skill_ChainEnemy {
public:
    TargetType Target() const override { return TargetType::Team; }
    void OnAllyHeal(PlayerController* unit); // called when a shot has healed the unit

protected:
    bool Heals() const override { return true; }
};

} // namespace game
