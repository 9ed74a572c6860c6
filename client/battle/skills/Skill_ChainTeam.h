#pragma once

#include "client/battle/skills/Skill_ChainEnemy.h"

namespace game {

// Heals a chain of allies. Those who are healed while the cast goes on also get the statuses.
class Skill_ChainTeam : public Skill_ChainEnemy {
public:
    TargetType Target() const override { return TargetType::Team; }
    void OnAllyHeal(PlayerController* unit); // the shot has healed it

protected:
    bool Heals() const override { return true; }
};

} // namespace game
