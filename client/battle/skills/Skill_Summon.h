#pragma once

#include "client/battle/Skill.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/Task.h"

namespace game {

// Calls other units into the battle. They fight on the caster's side for some time. Whom the skill aims at says only
// where they appear. The numbers of summoned units end in 5.
class Skill_Summon : public Skill {
public:
    struct SummonInfo { // a unit that will appear
        float summonTime = 0; // game time
        Vector3 position;
    };

    Ref<Object> SummonProjectileBone; // null: the unit's own
    Ref<Object> SummonProjectile;     // template; the unit appears where it lands
    int SummonId = 0;                 // number of the summoned unit
    int SummonMaxCount = 5;           // no more are called while as many are alive
    int SummonCount = 1;              // for each blow
    float SummonHPRate = 1;
    float SummonATKRate = 1, SummonDEFRate = 1, SummonResistRate = 1, SummonAccuracyRate = 1; // of the caster's
    float SummonDelay = 0;
    float SummonTime = 20; // seconds that they live
    bool SummonHPShow = true;
    bool SummonHide = false;      // no unit can aim at them
    bool SummonAutoSkill = false; // they cast by themselves
    bool SummonLeave = false;     // they go when the caster falls
    std::vector<int> otherSummonId; // loaded too

    TargetType Target() const override { return TargetType::Team; }
    void ApplyShootBone(Object& model) override { MoveTo(model, SummonProjectileBone); }
    void onStarted() override;
    void onFrame() override;
    void onPhysicsStep() override;
    void OnSkillAttack(int impact) override;
    virtual void NotifyImpactProjectile(Object* projectile);
    virtual void SetupStatus(PlayerController& unit); // its stats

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
