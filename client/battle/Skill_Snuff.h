#pragma once

#include "client/battle/Skill_Brew.h"

namespace game {

// Goes to a lantern and puts it out, unless somebody spoils it. A chief does so at once when he has come: nobody is near
// enough.
class Skill_Snuff : public Skill_Brew {
public:
    bool AutoSelect() override; // once there is something to put out
    Routine SkillMove() override;
    void OnSkillAttack(int impact) override;
    void onPhysicsStep() override;

private:
    bool hasCome = false;
};

} // namespace game
