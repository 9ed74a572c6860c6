#pragma once

#include "client/battle/skills/Skill_Strikes.h"

namespace game {

// The caster vanishes, and strikes fall all over the ground.
class Skill_HideGlobalEnemy : public Skill_Strikes {
public:
    std::string AnimName_Ready;  // before it vanishes
    int GlobalSpawnCount = 1;    // series for each blow
    float GlobalSpawnDelay = 1;  // seconds between them

    bool AutoSelect() override { return true; } // it has no target
    void OnSkillCancel() override;
    void OnSkillAttack(int impact) override;
    Routine SkillAction() override;

protected:
    bool Reaches(const PlayerController&) const override { return true; }
    virtual Vector3 DrawPlace() const;
    virtual bool Hides() const { return true; }
    Vector3 DrawOffset(float size) const; // on one of the rings that are a radius apart
};

} // namespace game
