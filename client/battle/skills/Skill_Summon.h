#pragma once

#include "client/battle/Skill.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/Task.h"

namespace game {

// Summons other units, which fight on the caster's side for SummonTime seconds. The target only decides where they
// appear. The number (No) of a summoned unit ends in 5: see isSummonHero().
class Skill_Summon : public Skill {
public:
    struct SummonInfo { // a unit that will appear
        float summonTime = 0; // battle time
        Vector3 position;
    };

    Ref<Object> SummonProjectileBone; // where the projectile starts; null: the caster's projectileBone
    Ref<Object> SummonProjectile;     // template of a shot: the unit appears where it lands
    int SummonId = 0;                 // CharacterStatInfo::No of the summoned unit
    int SummonMaxCount = 5;           // units are only summoned if fewer than this are alive
    int SummonCount = 1;              // units summoned by each OnSkillAttack of the animation
    float SummonHPRate = 1;
    // Shares of the caster's values, only used by Skill_SummonState.
    float SummonATKRate = 1, SummonDEFRate = 1, SummonResistRate = 1, SummonAccuracyRate = 1;
    float SummonDelay = 0;
    float SummonTime = 20; // seconds that summoned units live
    bool SummonHPShow = true;
    bool SummonHide = false;      // nobody can aim at summoned units
    bool SummonAutoSkill = false; // summoned units use their skills by themselves
    bool SummonLeave = false;     // summoned units leave when the caster dies
    std::vector<int> otherSummonId; // CharacterStatInfo::No of further units whose templates are loaded in advance

    TargetType Target() const override { return TargetType::Team; }
    void ApplyShootBone(Object& model) override { MoveTo(model, SummonProjectileBone); }
    void onStarted() override;
    void onFrame() override;
    void onPhysicsStep() override;
    void OnSkillAttack(int impact) override;
    virtual void NotifyImpactProjectile(Object* projectile);
    virtual void SetupStatus(PlayerController& unit); // sets the stats of a summoned unit

    Object* SummonBone() const;
    int CalcSummonObjectCount();
    Vector3 CalcSummonPosition(const PlayerController* centre) const;
    void SummonOne(Vector3 position);

protected:
    Shared<CharacterStatInfo> CopyStats(int HPMaximum) const;

private:
    Task<> Load(std::string name);
    void Throw(Vector3 position);
    void Spawn(Vector3 position);

    Ref<Object> summonTemplate;
    Shared<CharacterStatInfo> summonHeroInfo;
    std::vector<Ref<PlayerController>> summonObjects;
    std::vector<SummonInfo> summonInfos;
    Ref<Object> impactEffect;
};

} // namespace game
