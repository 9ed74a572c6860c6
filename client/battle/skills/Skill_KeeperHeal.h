#pragma once

#include "client/battle/skills/Skill_Heal.h"

namespace game {

// A heal whose caster goes on casting for Status1_Duration seconds.
class Skill_KeeperHeal : public Skill_Heal {
public:
    std::string AnimName_End;

    void OnSkillAttack(int impact) override;
    Routine SkillAction() override;

private:
    bool startSkillAttack = false; // this cast has already healed
};

} // namespace game
