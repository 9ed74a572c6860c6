#pragma once

#include "client/battle/skills/Skill_AddStatus.h"

namespace game {

// Prepares ("brews") its statuses for BrewTime seconds, in sight of everybody. Any interruption of the caster spoils
// the brew. So does a hit by a hero whom the player has sent to attack the caster.
class Skill_Brew : public Skill_AddStatus {
public:
    float BrewTime = 5; // seconds
    float SpoiltTime = 3; // seconds for which the caster is stunned if a hit spoils the brew
    float Backfires = 0; // metres: if the brew is spoilt, allies within this distance get its first status
    std::string AnimName_Brew;
    std::string WordsSpilt; // text key: speech bubble of an ally whom the spoilt brew reaches
    Ref<Object> BrewEffect, SpillEffect; // templates: shown while the caster brews, and when the brew is spoilt

    bool IsBrewed() const override { return true; }
    bool IsBrewing() const override { return readyAt > 0; }
    float BrewsFor() const override { return (1 - Ready()) * BrewTime; }
    float SeenFor() const override { return BrewTime; }
    float Ready() const; // share of BrewTime that is over; 0 if the caster isn't brewing
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void OnHit(HitInfo hit);
    bool YieldsTo(const PlayerController& hero) const override;
    bool HasSpilt() const { return hasSpilt; } // the last spoilt brew has reached an ally

private:
    void EndBrewing();
    void Spill();

    float readyAt = 0; // battle time at which the brew is ready; 0: the caster isn't brewing
    bool hasSpilt = false;
    Ref<Object> brewEffect;
};

} // namespace game
