#pragma once

#include "client/Game.h"

// What the player has touched in a fight of the story comes in time: neither the hero who is to cast it nor the friend for
// whom it is falls before, and the foe whose blow it stops doesn't strike before.
namespace game {

class PlayerController;
class Skill;

void awaitCharge(Skill& skill); // he wants it as soon as it is ready
void awaitChoice(Skill& skill); // he chooses a target
void awaitHelp(Skill& skill); // it has a target
void endWait(const Skill& skill, PlayerController& foe); // it has reached him
bool awaitsAnswer(const PlayerController& foe);
// The caster is on his way to stop what the foe announces. Nobody else has to.
bool isBeingStopped(const PlayerController& foe);
bool isBeingHealed(const PlayerController& hero);

} // namespace game
