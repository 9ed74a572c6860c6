#pragma once

#include "client/battle/skills/Skill_Summon.h"

namespace game {

// The summoned units are as strong as the caster is at that moment.
class Skill_SummonState : public Skill_Summon {
public:
    void SetupStatus(PlayerController& unit) override;
};

} // namespace game
