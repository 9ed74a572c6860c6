#pragma once

#include "client/battle/Skill.h"

namespace game {

// Shoots at its targets. They get the statuses when the shot does damage.
class Skill_Projectile : public Skill {
public:
    int ProjectileCount = 1; // at each target
    float DamagePower = 1;   // of the push
    Ref<Object> Projectile;  // template
    Ref<Object> ShootBone;   // null: the unit's own

    void ApplyShootBone(Object& model) override;
    bool AutoSelect() override;
    void DoSkillState() override;
    void OnSkillAttack(int impact) override;
    void OnVictimDamage(HitInfo hit) override;
    virtual Object* ProjectileBone() const;
    virtual bool AutoSelect_Aggro(); // a shot that taunts goes to the weakest enemy
    void OnSkillAggro(Object* enemy);

protected:
    void ReachCaster();                          // at the first blow of a cast
    Object& Shoot() const { return Launch(*Projectile, ProjectileBone()); }
    HitInfo MakeShotInfo(PlayerController& unit); // what it carries
    void ShowSide(Object& shot) const;

    int attackCount = 0; // blows of this cast
};

} // namespace game
