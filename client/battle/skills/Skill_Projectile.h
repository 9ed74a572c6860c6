#pragma once

#include "client/battle/Skill.h"

namespace game {

// Shoots at its targets. A target gets the statuses when a shot hurts it.
class Skill_Projectile : public Skill {
public:
    int ProjectileCount = 1; // shots at each target
    float DamagePower = 1;   // factor for the knockback
    Ref<Object> Projectile;  // template
    Ref<Object> ShootBone;   // where shots start; null: the unit's projectileBone

    void ApplyShootBone(Object& model) override;
    bool AutoSelect() override;
    void DoSkillState() override;
    void OnSkillAttack(int impact) override;
    bool Pierces() const override;
    Area AreaOfBlow(const PlayerController& at) const override;
    void OnVictimDamage(HitInfo hit) override;
    virtual Object* ProjectileBone() const;
    virtual bool AutoSelect_Aggro(); // a shot with the effect Aggro goes to the enemy with the least health
    void OnSkillAggro(Object* enemy);

protected:
    virtual void ReachCaster(); // gives the caster the statuses, at the first OnSkillAttack of a cast
    virtual void ShootAt(PlayerController& unit);
    Object& Shoot() const { return Launch(*Projectile, ProjectileBone()); }
    Object& Shoot(const HitInfo& hit) const;
    HitInfo MakeShotInfo(PlayerController& unit); // the hit that a shot at this unit carries

    int attackCount = 0; // events OnSkillAttack of this cast so far

private:
    void ShowSide(Object& shot) const;
};

} // namespace game
