#pragma once

#include "client/battle/Skill.h"

namespace game {

// Heals allies and gives them statuses. AutoSelect() aims at the ally who needs the heal most.
class Skill_Heal : public Skill {
public:
    TargetType Target() const override { return TargetType::Team; }
    bool AutoSelect() override;
    void OnSkillAttack(int impact) override;
    virtual void AutoSelect_Aggro();        // if the heal has the effect Aggro, aims at a tank
    virtual void AutoSelect_HeroFamilies();
};

} // namespace game
