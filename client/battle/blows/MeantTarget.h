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

// Returns the target that the player must mean when he touches the skill. Null: he has to choose. This is the only
// possible target, unless it sleeps. With Auto, it is the enemy whose sign calls for the skill, since the player has
// saved the skill for this moment. In all other cases he chooses, even if the skill would reach every target, so that
// he knows what a touch does. Null in the tutorial, which teaches him to choose.
PlayerController* meantTarget(const Skill& skill);

} // namespace game
