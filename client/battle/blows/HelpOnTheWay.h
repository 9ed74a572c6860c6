#pragma once

#include "client/Game.h"

// In story mode, a skill that the player has ordered (SkillOrders.h) always comes in time. Until it takes effect, its
// caster and the friend at whom it is aimed can't die, and monsters delay the blows that it would stop.
namespace game {

class PlayerController;
class Skill;

// The next three functions make monsters delay a blow that the skill can stop. They are called in this order.
void giveTimeToCharge(Skill& skill); // the skill was queued (SkillOrders.h)
void giveTimeToAim(Skill& skill); // the player is choosing a target for the skill
void giveTimeToCast(Skill& skill); // the skill has a target, and its caster is about to cast it
void endWait(const Skill& skill, PlayerController& foe); // the skill has hit this monster, which no longer waits for it
bool waitsWithBlow(const PlayerController& foe); // the monster delays its blow, so that a hero has time to stop it
// Whether a hero is on his way to stop what the monster announces, so that nobody else has to.
bool isBeingStopped(const PlayerController& foe);
bool isBeingHealed(const PlayerController& hero);

} // namespace game
