#pragma once

#include <optional>

#include "client/Game.h"
#include "client/data/Enumerations.h"

// Which skill stops which blow. The signs on buttons and over foes, the guide, the screen and the fight itself ask here.
namespace game {

class PlayerController;
class Skill;

bool canAim(const Skill& skill); // at an enemy whom the player chooses
bool canStopBlows(const Skill& skill); // its text and its button have a blue hand

// He prepares a blow, or has called down one that ends with him, and it is not too late.
const Skill* brewOf(const PlayerController& foe); // that it prepares for seconds, or will; null: it has none
bool announcesBlow(const PlayerController& foe);
bool isAboutToJump(const PlayerController& foe); // no sign tells it, but what arrives now stops him, too
bool wouldStop(const Skill& skill, const PlayerController& foe); // what he announces now, from where its caster stands
float timeToBlow(const PlayerController& foe); // seconds until what he announces, or has called down, strikes
float timeToSkill(const PlayerController& foe); // seconds until the one that he prepares begins
bool canBeStopped(const PlayerController& foe, float seconds); // within this time, or somebody is about to do so

bool canBeSpoilt(const Skill& blow); // while he prepares it, or has called it down
// Seconds until somebody has a skill that can stop a blow of the foe, before he announces it. Empty: nobody has.
std::optional<float> timeToAnswer(const PlayerController& foe);

void reachWithoutHit(const Skill& skill, PlayerController& foe); // one that hurts nobody stops blows, too
void interrupt(PlayerController& unit, PlayerController* by, float dazed); // whatever it does; seconds
// By a fault of its own: nothing protects it from that.
void daze(PlayerController& unit, PlayerController* by, float seconds);

} // namespace game
