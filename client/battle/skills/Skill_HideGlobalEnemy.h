#pragma once

#include "client/battle/skills/Skill_Strikes.h"

namespace game {

// The caster disappears, and then strikes random places all over the ground.
class Skill_HideGlobalEnemy : public Skill_Strikes {
public:
    std::string AnimName_Ready;  // animation before the caster disappears
    int GlobalSpawnCount = 1;    // series of strikes that begin at each OnSkillAttack
    float GlobalSpawnDelay = 1;  // seconds between the starts of two series

    bool AutoSelect() override { return true; } // needs no target
    void OnSkillCancel() override;
    void OnSkillAttack(int impact) override;
    Routine SkillAction() override;

protected:
    bool Reaches(const PlayerController&) const override { return true; }
    virtual Vector3 DrawPlace() const;
    virtual bool Hides() const { return true; }
    Vector3 DrawOffset(float size) const; // a random offset, up to RingAt(0.87 * size) metres long
    // Strikes land on rings around the middle, whose radii are multiples of Radius. Returns the radius of the ring that
    // is nearest to this distance.
    float RingAt(float length) const;
};

} // namespace game
