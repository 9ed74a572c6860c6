#pragma once

#include "client/Game.h"
#include "client/battle/statuses/EffectType.h"

// Skills that reach a whole side. The screen warns before an enemy casts one, and the advice after a defeat tells what helps.
namespace game {

class PlayerController;
class Skill;

bool strikesAll(const Skill& skill); // wherever they stand
bool strikesOne(const Skill& skill); // whom it is aimed at
bool curesAll(const Skill& skill);
bool shieldsAll(const Skill& skill);
bool isBlowOnAllAnnounced(); // by a foe whom no hero is about to stop
// Of what it suffers that it cannot fight with, or will not survive. None: it needs no cure.
EffectType worstIllness(const PlayerController& unit);
bool needsCure(const PlayerController& unit);

bool onlyHeals(const Skill& skill); // or cures: it has no other gifts
// Auto keeps heals without other gifts until they help somebody who is hurt, also those that would cure: to see that is
// up to the player. In the arena both sides cast whatever is ready.
bool isWasted(const Skill& skill);

// The effect on its victims that the player should know of before: the worst one that is certain. None: nothing.
EffectType worstEffect(const Skill& skill);

const Skill* comingBlow(const PlayerController& unit); // what it casts within the next seconds; null: nothing
bool isWarnedOf(const Skill& skill); // a sign over its caster announces it
bool isNamedBefore(const Skill& skill); // its name stands beside that sign, and not only when it strikes
const Skill* announcedBlow(const PlayerController& unit); // of which a sign over it warns; null: none

} // namespace game
