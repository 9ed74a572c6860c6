#pragma once

#include "client/battle/skills/Skill_Summon.h"

namespace game {

// The stats of the summoned units are computed from the caster's present stats.
class Skill_SummonState : public Skill_Summon {
public:
    void SetupStatus(PlayerController& unit) override;
};

} // namespace game
