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
    bool Pierces() const override;
    Area AreaOfBlow(const PlayerController& at) const override;
    void OnVictimDamage(HitInfo hit) override;
    virtual Object* ProjectileBone() const;
    virtual bool AutoSelect_Aggro(); // a shot that taunts goes to the weakest enemy
    void OnSkillAggro(Object* enemy);

protected:
    virtual void ReachCaster(); // at the first blow of a cast
    virtual void ShootAt(PlayerController& unit);
    Object& Shoot() const { return Launch(*Projectile, ProjectileBone()); }
    Object& Shoot(const HitInfo& hit) const;
    HitInfo MakeShotInfo(PlayerController& unit); // what it carries

    int attackCount = 0; // blows of this cast

private:
    void ShowSide(Object& shot) const;
};

} // namespace game
