#pragma once

#include <vector>

#include "client/Game.h"

// Which units the player can choose for a skill, and which one he means if he doesn't choose.
namespace game {

class PlayerController;
class Skill;

bool canBeChosen(const PlayerController& unit);
std::vector<PlayerController*> choiceFor(const Skill& skill); // for a pure heal, without units that can't be healed
bool hasAnybodyToChoose(const Skill& skill);

// Returns the unit that the player must mean when he touches the skill; null: he has to choose. That is the only
// possible target, unless it sleeps. With Auto, it is the enemy whose sign asks for the skill, since the player has
// saved it for that moment. Between two targets he always has to choose, even if the skill would reach both, so that he
// knows what a touch does. Null in the tutorial, which teaches him to choose.
PlayerController* meantTarget(const Skill& skill);

} // namespace game
