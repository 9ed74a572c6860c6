#pragma once

#include "client/battle/skills/Skill_ChainEnemy.h"

namespace game {

// Sends shots that heal one ally after the other. An ally who is healed before the cast ends also gets the skill's
// statuses.
class Skill_ChainTeam : public Skill_ChainEnemy {
public:
    TargetType Target() const override { return TargetType::Team; }
    void OnAllyHeal(PlayerController* unit); // called when a shot has healed the unit

protected:
    bool Heals() const override { return true; }
};

} // namespace game
