#pragma once

#include "client/battle/skills/Skill_GlobalEnemy.h"

namespace game {

// Marks its places as soon as the action begins, not at a blow of the animation. It can begin at any distance from the
// enemies.
class Skill_MarksFirst : public Skill_GlobalEnemy {
public:
    bool AutoSelect() override;
    void OnSkillAttack(int impact) override;
};

} // namespace game
