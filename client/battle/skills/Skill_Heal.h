#pragma once

#include "client/battle/Skill.h"

namespace game {

// Heals and strengthens allies, first of all the one who needs it most.
class Skill_Heal : public Skill {
public:
    TargetType Target() const override { return TargetType::Team; }
    bool AutoSelect() override;
    void OnSkillAttack(int impact) override;
    virtual void AutoSelect_Aggro();        // a heal that taunts goes to a tank
    virtual void AutoSelect_HeroFamilies(); // some heroes prefer others to themselves and to summoned units
};

} // namespace game
