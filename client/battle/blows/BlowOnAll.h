#pragma once

#include "client/Game.h"
#include "client/battle/statuses/EffectType.h"

// Whom a skill strikes or helps, how bad its effects are, and whether a sign announces it. Signs, buttons, the tutorial
// and the advice after a defeat use these functions.
namespace game {

class PlayerController;
class Skill;

bool strikesAll(const Skill& skill); // strikes all enemies, wherever they stand
bool strikesOne(const Skill& skill); // strikes only the enemy at whom it is aimed
bool curesAll(const Skill& skill);
bool shieldsAll(const Skill& skill);
bool isBlowOnAllAnnounced(); // a monster announces a skill that strikes all heroes, and no hero is about to stop it
// Returns the worst status that a cure should end: one that keeps the unit from fighting, or may kill it. None: it
// needs no cure.
EffectType worstIllness(const PlayerController& unit);
bool needsCure(const PlayerController& unit);

bool onlyHeals(const Skill& skill); // it heals or cures, without other effects
// Whether Auto should save this skill for the player: it only heals, and no ally is hurt who can be healed. Auto never
// casts it just to remove debuffs, since the player decides about that. Always false in the arena, where both sides
// cast every charged skill.
bool isWasted(const Skill& skill);

// Returns the worst status that the skill certainly brings to its victims. None: it brings none.
EffectType worstEffect(const Skill& skill);

const Skill* comingBlow(const PlayerController& unit); // the unit's skill that begins in the next seconds; null: none
bool isWarnedOf(const Skill& skill); // a sign over the caster announces this skill before each cast
bool isNamedBefore(const Skill& skill); // the skill's name already appears with that sign, not only at the cast
const Skill* announcedBlow(const PlayerController& unit); // the skill that a sign over the unit announces; null: none

} // namespace game
