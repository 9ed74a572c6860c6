#pragma once

#include "client/battle/skills/Skill_GlobalEnemy.h"

namespace game {

// Base of skills that mark the places of their strikes as soon as the action begins, not at the animation's event
// OnSkillAttack. The caster can begin at any distance from the enemies.
class Skill_MarksFirst : public Skill_GlobalEnemy {
public:
    bool AutoSelect() override;
    void OnSkillAttack(int impact) override;
};

} // namespace game
