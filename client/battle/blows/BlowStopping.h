#pragma once

#include <optional>

#include "client/Game.h"
#include "client/data/Enumerations.h"

// Which skills of heroes stop which skills of monsters. The monsters' skills are called blows here. Signs, buttons, the
// tutorial and the rules of the fight all use these functions.
namespace game {

class PlayerController;
class Skill;

bool canStopBlows(const Skill& skill); // such a skill shows a blue hand in its text and on its button

const Skill* brewOf(const PlayerController& foe); // the monster's skill of the kind Skill_Brew; null: it has none
bool announcesBlow(const PlayerController& foe); // the monster announces or prepares a blow that can still be stopped
bool isAboutToJump(const PlayerController& foe); // the monster is about to jump away, but can still be stopped
// Whether the skill would stop this monster's blow if it were cast now, from where its caster stands.
bool wouldStop(const Skill& skill, const PlayerController& foe);
// Returns the seconds until the blow that the monster announces. 0: it announces none.
float timeToBlow(const PlayerController& foe);
// Returns the seconds until the monster's next skill begins. While the monster prepares a skill (brewOf), returns the
// seconds until the preparation ends.
float timeToSkill(const PlayerController& foe);
// Whether a hero is stopping this monster's blow, or can stop it within these seconds.
bool canBeStopped(const PlayerController& foe, float seconds);

bool canBeSpoilt(const Skill& blow); // heroes can stop this skill before it strikes
// Returns the seconds until a hero has charged a skill that can stop this monster. Empty: no hero has such a skill.
std::optional<float> timeToAnswer(const PlayerController& foe);

void reachWithoutHit(const Skill& skill, PlayerController& foe); // stops a blow like a hit, but without damage
// Stuns the unit for `stunSeconds`. A unit that is immune to the stun still has to stop what it is doing.
void interrupt(PlayerController& unit, PlayerController* by, float stunSeconds);
// Stuns a unit that has made a mistake, such as striking nobody. No immunity protects it from that.
void daze(PlayerController& unit, PlayerController* by, float seconds);

} // namespace game
