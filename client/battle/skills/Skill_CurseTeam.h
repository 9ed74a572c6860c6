#pragma once

#include "client/battle/skills/Skill_Curse.h"

namespace game {

// An aura on an ally, which hurts the enemies around him.
class Skill_CurseTeam : public Skill_Curse {
public:
    TargetType Target() const override { return TargetType::Team; }
    float GetAmount(const PlayerController* unit) override { // no heal, which would be weaker against players
        return Skill::GetAmount(*owner, unit, Amount, AmountBase);
    }
};

} // namespace game
