#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Shows, one after the other, the skill levels that a growth has brought.
class SkillLevelUpScript : public Component {
public:
    void CaptureSkills(int64_t heroUID); // before the request
    void ProcessSkillLevelUp(); // the next gained level; hides the panel after the last one
};

} // namespace game
