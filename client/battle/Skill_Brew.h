#pragma once

#include "client/battle/Skill_AddStatus.h"

namespace game {

// Prepares for some seconds, in sight of everybody. A skill that is aimed at the caster meanwhile spoils it, and stuns him. One that
// strikes him by the way does not.
class Skill_Brew : public Skill_AddStatus {
public:
    float BrewTime = 5; // seconds
    float SpoiltTime = 3; // seconds for which the caster is stunned
    float Backfires = 0; // metres: allies so near get what has been brewed, for as long
    std::string AnimName_Brew; // plays until it is ready
    std::string WordsSpilt; // the key of what one of them says then
    bool YieldsToOrders = false; // a plain blow spoils it, too, if the player has sent the hero
    Ref<Object> BrewEffect, SpillEffect; // templates, shown on the caster meanwhile and when it is spoilt

    bool IsBrewed() const override { return true; }
    bool IsBrewing() const override { return readyAt > 0; }
    float Ready() const; // 0 to 1
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void OnHit(HitInfo hit);
    bool YieldsTo(const PlayerController& hero) const; // to his plain blow
    bool HasSpilt() const { return hasSpilt; } // the last one, on others

private:
    void EndBrewing();
    void Spill();

    float readyAt = 0; // battle time; 0: it brews nothing
    bool hasSpilt = false;
    Ref<Object> shown;
};

} // namespace game
