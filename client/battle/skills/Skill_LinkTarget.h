#pragma once

#include "client/battle/skills/Skill_LinkTeam.h"

namespace game {

// Links enemies to the caster, so that they share the damage of hits on the caster.
class Skill_LinkTarget : public Skill_LinkTeam {
public:
    TargetType Target() const override { return TargetType::Enemy; }
    void OnSkillAttack(int impact) override;
};

} // namespace game
