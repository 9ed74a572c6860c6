#pragma once

#include "client/battle/skills/Skill_LinkTeam.h"

namespace game {

// Ties enemies to the caster, so that they share the hits on him.
class Skill_LinkTarget : public Skill_LinkTeam {
public:
    TargetType Target() const override { return TargetType::Enemy; }
    void OnSkillAttack(int impact) override;
};

} // namespace game
