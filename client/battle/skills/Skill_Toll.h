#pragma once

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Strikes the place of one enemy at the first cast, the places of two at the second, and so on up to Most; then it
// begins again with one. The skill's name contains this number, so that players know how many places will be marked.
// Strikes on one or two places hurt less, as a warning.
class Skill_Toll : public Skill_MarksFirst {
public:
    int Most = 3; // maximum number of places that a cast marks

    bool HasShownAll() const override { return Skill_GlobalEnemy::HasShownAll() && hasCounted; }
    std::string GetName() const override; // during a cast, the name says how many places are marked
    void SkillPlay() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;
    Routine SkillAction() override;

protected:
    HitInfo MakeStrikeInfo(PlayerController& unit, Object* impact) override;

private:
    // Units that this cast has struck already: it strikes each only once, even where circles overlap.
    std::vector<Ref<PlayerController>> struck;
    int count = 0; // places that the current cast marks
    bool hasCounted = false; // a cast has already marked the maximum number of places
};

} // namespace game
