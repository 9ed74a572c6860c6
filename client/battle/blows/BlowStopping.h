#pragma once

#include <optional>

#include "client/Game.h"
#include "client/data/Enumerations.h"

// Which skills of heroes stop which skills of monsters, here called blows. Signs, buttons, the tutorial and the rules
// of the fight all ask here.
namespace game {

class PlayerController;
class Skill;

bool canAim(const Skill& skill); // the player chooses an enemy as its target
bool canStopBlows(const Skill& skill); // its text and its button show a blue hand

const Skill* brewOf(const PlayerController& foe); // its skill with a long preparation (Skill_Brew); null: it has none
bool announcesBlow(const PlayerController& foe); // it announces or prepares a blow that can still be stopped
bool isAboutToJump(const PlayerController& foe); // it will jump out of reach, and can be stopped before
bool wouldStop(const Skill& skill, const PlayerController& foe); // if it is cast now, from where its caster stands
float timeToBlow(const PlayerController& foe); // seconds until its skill and its strikes on the ground have come
float timeToSkill(const PlayerController& foe); // seconds until it begins its next skill, or has prepared it
bool canBeStopped(const PlayerController& foe, float seconds); // a hero is stopping its blow, or can within this time

bool canBeSpoilt(const Skill& blow); // heroes can stop this skill before it strikes
// Returns the seconds until a hero has a skill that can stop a blow of this monster. Empty: no hero has one.
std::optional<float> timeToAnswer(const PlayerController& foe);

void reachWithoutHit(const Skill& skill, PlayerController& foe); // lets a skill that does no damage stop blows, too
// Stops whatever the unit does, even if it is immune to the stun, which lasts `stunSeconds`.
void interrupt(PlayerController& unit, PlayerController* by, float stunSeconds);
// Stuns a unit that has made a mistake, such as striking nobody. No immunity protects it from that.
void daze(PlayerController& unit, PlayerController* by, float seconds);

} // namespace game
