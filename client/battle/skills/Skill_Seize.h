#pragma once

#include "client/battle/skills/Skill_AddStatus.h"

namespace game {

// Brings its statuses to an enemy who does not suffer from them yet. Heroes whom the player has sent to the
// unit are not impressed.
class Skill_Seize : public Skill_AddStatus {
public:
    bool HealersFirst = false; // else they come last

    bool AutoSelect() override;
    PlayerController* OwnChoice(PlayerController* before) const override;

private:
    bool IsFree(const PlayerController& enemy) const;
};

} // namespace game
