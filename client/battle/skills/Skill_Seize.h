#pragma once

#include "client/battle/skills/Skill_AddStatus.h"

namespace game {

// With this skill, a monster gives its statuses to one hero who doesn't have them yet. A hero whom the player has sent
// to the monster is never chosen.
class Skill_Seize : public Skill_AddStatus {
public:
    bool HealersFirst = false; // prefers healers; otherwise they come last

    bool AutoSelect() override;
    PlayerController* OwnChoice(PlayerController* before) const override;

private:
    bool IsFree(const PlayerController& enemy) const;
};

} // namespace game
