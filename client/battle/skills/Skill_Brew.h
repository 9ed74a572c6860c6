#pragma once

#include "client/battle/skills/Skill_AddStatus.h"

namespace game {

// Prepares for some seconds, in sight of everybody. Whatever stops blows spoils it, and so does the first blow of a hero whom
// the player has sent to the caster.
class Skill_Brew : public Skill_AddStatus {
public:
    float BrewTime = 5; // seconds
    float SpoiltTime = 3; // seconds for which the caster is stunned by such a blow
    float Backfires = 0; // metres: allies so near get what has been brewed, for as long
    std::string AnimName_Brew; // plays until it is ready
    std::string WordsSpilt; // the key of what one of them says then
    Ref<Object> BrewEffect, SpillEffect; // templates, shown on the caster meanwhile and when it is spoilt

    bool IsBrewed() const override { return true; }
    bool IsBrewing() const override { return readyAt > 0; }
    float BrewsFor() const override { return (1 - Ready()) * BrewTime; }
    float SeenFor() const override { return BrewTime; }
    float Ready() const; // 0 to 1
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void OnHit(HitInfo hit);
    bool YieldsTo(const PlayerController& hero) const override;
    bool HasSpilt() const { return hasSpilt; } // the last one, on others

private:
    void EndBrewing();
    void Spill();

    float readyAt = 0; // battle time; 0: it brews nothing
    bool hasSpilt = false;
    Ref<Object> shown;
};

} // namespace game
