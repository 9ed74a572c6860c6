#pragma once

#include "client/battle/Skill.h"
#include "engine/core/Task.h"

namespace game {

// Strikes random units: hurts enemies and heals allies. Each strike is announced, and lands MagicInterval seconds
// later, even if the caster is stopped meanwhile.
class Skill_MagicRandom : public Skill {
public:
    struct MagicInfo {
        Ref<PlayerController> target;
        float goalTime = 0; // battle time at which the strike lands
    };

    std::string AnimName_Loop, AnimName_End;
    Ref<Object> Enemy_PreImpact, Enemy_Impact; // templates of effects: before a strike, and when it lands
    Ref<Object> Team_PreImpact, Team_Impact;
    float HealAmount = 1;
    AmountBaseType HealAmountBase = AmountBaseType::None;
    float MagicWake = 0; // seconds of the animation before the first strike is announced
    int MagicCount = 4;
    float MagicInterval = 1; // seconds between two strikes, and from the announcement to the strike
    float MagicPreWait = 0.5f; // seconds of the caster's pause after MagicWake; also the duration of a strike's effect

    TargetType Target() const override { return TargetType::All; }
    bool AutoSelect() override;
    bool StrikesOn() const override { return true; }
    Routine SkillAction() override;
    void onPhysicsStep() override;
    Task<> CountTargetIE(); // chooses a unit for each strike, one every MagicInterval seconds

private:
    void Land(PlayerController& unit);
    bool IsAlly(const PlayerController& unit) const;

    std::vector<MagicInfo> magicInfos;
};

} // namespace game
