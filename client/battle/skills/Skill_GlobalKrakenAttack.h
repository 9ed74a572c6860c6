#pragma once

#include "client/battle/skills/Skill_GlobalEnemy.h"

namespace game {

// Strikes one or two targets at once, and moves parts of the caster's model ("Point001" and "Point002") there.
class Skill_GlobalKrakenAttack : public Skill_GlobalEnemy {
public:
    // Positions of "Point001" and "Point002" at rest, and their offsets from the struck targets.
    Vector3 ori_RootTrans1{4.8f, -0.3534574f, 1.393132f}, ori_RootTrans2{-4.799999f, -0.3534574f, 1.393132f};
    float pointFix1_X = 1.91f, pointFix1_Y = 4.01f, pointFix1_Z = -1.5f;
    float pointFix2_X = -1.16f, pointFix2_Y = 9.67f, pointFix2_Z = -1.5f;

    void OnSkillCancel() override;
    Routine SkillAction() override;
    void SetAttackPos(Vector3 pos, int impactIndex);
    void ResetPos();

private:
    void Reach();
};

} // namespace game
