#pragma once

#include "client/battle/skills/Skill_Brew.h"

namespace game {

// Goes to a lantern and puts it out, unless somebody spoils it. A chief brings the dark with him, and needs no lantern
// near him for that.
class Skill_Snuff : public Skill_Brew {
public:
    bool AutoSelect() override; // once there is something to put out
    bool HasShownAll() const override;
    Routine SkillMove() override;
    void OnSkillAttack(int impact) override;
    void onPhysicsStep() override;

private:
    int timesBrought = 0; // by a chief
};

} // namespace game
