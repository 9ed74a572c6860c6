#pragma once

#include "client/battle/Skill.h"
#include "engine/core/Task.h"

namespace game {

// Strikes units at random, enemies and allies alike: the first ones are hurt, the others healed. Each strike is announced
// and lands some time later, whatever the caster does meanwhile.
class Skill_MagicRandom : public Skill {
public:
    struct MagicInfo {
        Ref<PlayerController> target;
        float goalTime = 0; // game time at which it lands
    };

    std::string AnimName_Loop, AnimName_End;
    Ref<Object> Enemy_PreImpact, Enemy_Impact; // what announces a strike, and what shows it
    Ref<Object> Team_PreImpact, Team_Impact;
    float HealAmount = 1;
    AmountBaseType HealAmountBase = AmountBaseType::None;
    float MagicWake = 0; // seconds of the animation before the first strike is announced
    int MagicCount = 4;
    float MagicInterval = 1; // seconds between two strikes, and from the announcement to the strike
    float MagicPreWait = 0.5f; // seconds that the caster waits, and that the effect of a strike stays

    TargetType Target() const override { return TargetType::All; }
    bool AutoSelect() override;
    bool StrikesOn() const override { return true; }
    Routine SkillAction() override;
    void onPhysicsStep() override;
    Task<> CountTargetIE(); // announces the strikes

private:
    void Land(PlayerController& unit);
    bool IsAlly(const PlayerController& unit) const;

    std::vector<MagicInfo> magicInfos;
};

} // namespace game
