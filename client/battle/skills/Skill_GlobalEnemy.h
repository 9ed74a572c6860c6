#pragma once

#include "client/battle/skills/Skill_Strikes.h"

namespace game {

// Strikes one place several times: where the target stands, where the Projectile lands, or around the caster if
// Interaction is None.
class Skill_GlobalEnemy : public Skill_Strikes {
public:
    std::string AnimName_Loop;
    Ref<Object> Projectile; // template
    Ref<Object> ShootBone;  // where the projectile starts; null: the unit's projectileBone
    eForceDirection forceDirection{};

    void ApplyShootBone(Object& model) override;
    bool AutoSelect() override;
    Area AreaOfBlow(const PlayerController& at) const override;
    void OnSkillAttack(int impact) override;
    Routine SkillAction() override;
    void SetAttackInfo(AttackInfo info) override;
    virtual Object* ProjectileBone() const;
    virtual void NotifyImpactProjectile(Object* projectile);

protected:
    Routine PlayStrikes(std::string end);
    HitInfo MakeStrikeInfo(PlayerController& unit, Object* impact) override;

private:
    struct Flight {
        Ref<Object> projectile;
        AttackInfo info;
    };
    std::vector<Flight> PendingInfos;
    // Hits push towards this place if forceDirection is Point_InSide, and away from it if it is Point_OutSide.
    Vector3 targetPos;
};

} // namespace game
