#pragma once

#include "client/battle/skills/Skill_LineEnemy.h"

namespace game {

// A beam on any unit, friend or enemy. One that turns to stone picks its victim by job.
class Skill_LineTarget : public Skill_LineEnemy {
public:
    TargetType Target() const override { return TargetType::All; }
    bool AutoSelect() override;
    bool AutoSelect_Stone(); // whether it has chosen

protected:
    void ReachUnits() override {
        if (target) AddStatuses(*target);
    }
    void OnLineEnd() override;
};

} // namespace game
