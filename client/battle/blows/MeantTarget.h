#pragma once

#include <vector>

#include "client/Game.h"

// Whom the player can choose for a skill, and whom he means without a choice.
namespace game {

class PlayerController;
class Skill;

bool canBeChosen(const PlayerController& unit);
std::vector<PlayerController*> choiceFor(const Skill& skill); // without those for whom a heal would do nothing
bool hasAnybodyToChoose(const Skill& skill);

// The only unit that he can choose, unless it sleeps. Of two, he chooses one also if the skill would reach both: else
// nobody knows whether a touch casts it. While Auto is on, he keeps skills for one moment: then it is the foe whose sign
// asks for this skill. Null: he has to choose, also while the guide teaches him how.
PlayerController* meantTarget(const Skill& skill);

} // namespace game
