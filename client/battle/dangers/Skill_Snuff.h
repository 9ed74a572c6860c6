#pragma once

#include "client/battle/skills/Skill_Brew.h"

namespace game {

// Puts out lanterns. An ordinary monster has to walk to the lantern, and heroes can stop it. A boss puts out all
// lanterns at once, from wherever he is.
class Skill_Snuff : public Skill_Brew {
public:
    bool AutoSelect() override; // false in the dark: there is nothing to put out
    bool HasShownAll() const override;
    Routine SkillMove() override;
    void OnSkillAttack(int impact) override;
    void onPhysicsStep() override;

private:
    int timesPutOut = 0; // how often a boss has put out all lanterns
};

} // namespace game
