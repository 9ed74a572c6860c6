#pragma once

#include "client/battle/skills/Skill_AddStatus.h"

namespace game {

// Gives its statuses to one enemy who doesn't have them yet. Heroes whom the player has sent to the caster are never
// chosen.
class Skill_Seize : public Skill_AddStatus {
public:
    bool HealersFirst = false; // prefers healers; otherwise they come last

    bool AutoSelect() override;
    PlayerController* OwnChoice(PlayerController* before) const override;

private:
    bool IsFree(const PlayerController& enemy) const;
};

} // namespace game
