#pragma once

#include "client/battle/Skill.h"

namespace game {

// Brings statuses to everybody in its area, and no damage.
class Skill_AddStatus : public Skill {
public:
    void OnSkillAttack(int impact) override;
};

} // namespace game
