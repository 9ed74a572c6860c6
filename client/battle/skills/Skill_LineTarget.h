#pragma once

#include "client/battle/skills/Skill_LineEnemy.h"

namespace game {

// A beam on an ally or an enemy. If the beam gives the status Stone, it goes to an enemy, preferably one with the job
// Ranged.
class Skill_LineTarget : public Skill_LineEnemy {
public:
    TargetType Target() const override { return TargetType::All; }
    bool AutoSelect() override;
    bool AutoSelect_Stone();

protected:
    void ReachUnits() override {
        if (target) AddStatuses(*target);
    }
    void OnLineEnd() override;
};

} // namespace game
