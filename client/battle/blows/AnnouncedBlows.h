#pragma once

#include "client/Game.h"

// Some skills of monsters are announced by a sign, an icon over the monster. These functions decide which, and when.
namespace game {

class PlayerController;
class Skill;

bool isBlowOnAllAnnounced(); // a monster announces a skill that strikes all heroes, and no hero is about to stop it
const Skill* comingBlow(const PlayerController& unit); // the unit's skill that begins in the next seconds; null: none
bool isWarnedOf(const Skill& skill); // a sign over the caster announces this skill before each cast
bool isNamedBefore(const Skill& skill); // the screen shows the skill's sign and name now, before the cast
const Skill* announcedBlow(const PlayerController& unit); // the skill that a sign over the unit announces; null: none

} // namespace game
