#pragma once

#include "client/battle/skills/Skill_HideGlobalEnemy.h"

namespace game {

// The caster disappears, and then strikes random places around its target.
class Skill_HideTargetAround : public Skill_HideGlobalEnemy {
public:
    float diameter = 0;   // the strikes hit this area around the target; 0: the whole ground
    bool notHide = false;

    bool AutoSelect() override;
    Area AreaOfBlow(const PlayerController& at) const override;
    void OnSkillStop() override { AttackInfos.clear(); }

protected:
    bool Reaches(const PlayerController& unit) const override { return Skill_Strikes::Reaches(unit); }
    Vector3 DrawPlace() const override;
    bool Hides() const override { return !notHide; }
};

} // namespace game
