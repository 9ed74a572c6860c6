#pragma once

#include "client/battle/Skill.h"

namespace game {

// Gives its statuses to the caster and to enemies in its area, without damage.
class Skill_AddStatus : public Skill {
public:
    void OnSkillAttack(int impact) override;
};

} // namespace game
