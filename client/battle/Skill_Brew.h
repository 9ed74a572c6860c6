#pragma once

#include "client/battle/Skill_AddStatus.h"

namespace game {

// Prepares for some seconds, in sight of everybody. A skill that is aimed at the caster meanwhile spoils it, and stuns him. One that
// strikes him by the way does not.
class Skill_Brew : public Skill_AddStatus {
public:
    float BrewTime = 5; // seconds
    float SpoiltTime = 3; // seconds for which the caster is stunned
    std::string AnimName_Brew; // plays until it is ready
    Ref<Object> BrewEffect; // a template, shown on the caster meanwhile

    bool IsBrewing() const { return readyAt > 0; }
    float Ready() const; // 0 to 1
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void OnHit(HitInfo hit);

private:
    void EndBrewing();

    float readyAt = 0; // battle time; 0: it brews nothing
    Ref<Object> shown;
};

bool canAim(const Skill& skill); // at an enemy whom the player chooses

} // namespace game
