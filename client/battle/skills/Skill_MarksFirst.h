#pragma once

#include "client/battle/skills/Skill_GlobalEnemy.h"

namespace game {

// Begins wherever the enemies stand. Its action marks the places when it begins, and not by a blow of the animation.
class Skill_MarksFirst : public Skill_GlobalEnemy {
public:
    bool AutoSelect() override;
    void OnSkillAttack(int impact) override;
};

} // namespace game
