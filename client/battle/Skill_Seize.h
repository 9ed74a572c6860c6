#pragma once

#include "client/battle/Skill_AddStatus.h"

namespace game {

// Brings its statuses to an enemy who does not suffer from them yet, to healers last.
class Skill_Seize : public Skill_AddStatus {
public:
    bool AutoSelect() override;
};

} // namespace game
