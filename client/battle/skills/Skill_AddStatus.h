#pragma once

#include "client/battle/Skill.h"

namespace game {

// Applies statuses to all units in its area, without damage.
class Skill_AddStatus : public Skill {
public:
    void OnSkillAttack(int impact) override;
};

} // namespace game
