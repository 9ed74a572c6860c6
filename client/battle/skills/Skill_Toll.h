#pragma once

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Strikes the place of one enemy, at the next cast those of two, and so on; then it begins anew. The caster counts aloud,
// so that players know how many places will be marked. The first coins are a warning.
class Skill_Toll : public Skill_MarksFirst {
public:
    int Most = 3; // places

    bool HasShownAll() const override { return Skill_GlobalEnemy::HasShownAll() && hasCounted; }
    std::string GetName() const override; // while it is cast: how far it has counted
    void SkillPlay() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;
    Routine SkillAction() override;

protected:
    HitInfo MakeStrikeInfo(PlayerController& unit, Object* impact) override;

private:
    std::vector<Ref<PlayerController>> struck; // once, though circles lie over each other
    int count = 0;
    bool hasCounted = false; // to the end, at least once
};

} // namespace game
