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

// Returns the skill's target if the player needn't choose it, for example because only one is possible. Null: he has to
// choose.
PlayerController* meantTarget(const Skill& skill);

} // namespace game
