#pragma once

#include "client/Game.h"

// Whom the player can choose for a skill, and whom he means without a choice.
namespace game {

class PlayerController;
class Skill;

bool canBeChosen(const PlayerController& unit);

// The only unit that he can choose, or one of several if the skill reaches them all alike; none of them sleeps. While Auto is
// on, he keeps skills for one moment: then it is the foe whose sign asks for this skill. Null: he has to choose, also while the
// guide teaches him how.
PlayerController* meantTarget(const Skill& skill);

} // namespace game
