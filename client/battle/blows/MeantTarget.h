#pragma once

#include <vector>

#include "client/Game.h"

// Which units the player can choose for a skill, and which one he means if he doesn't choose.
namespace game {

class PlayerController;
class Skill;

bool canBeChosen(const PlayerController& unit);
// Returns the possible targets. For a pure heal, these are only units that can be healed.
std::vector<PlayerController*> choiceFor(const Skill& skill);
bool hasAnybodyToChoose(const Skill& skill);

// Returns the target if the player needn't choose one: either there is only one, or Auto is on and one enemy's sign
// calls for the skill. Null: he has to choose. In the tutorial, he always chooses.
PlayerController* meantTarget(const Skill& skill);

} // namespace game
