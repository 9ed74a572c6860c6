#pragma once

#include "client/Game.h"

// These functions check whether it is too early to use a skill, since the next enemies aren't there yet. They belong to
// the screen, not to the rules of the battle, since an enemy is there as soon as the player sees him.
namespace game {

class Skill;

// Whether the player should wait with this skill, because all enemies are still walking in, or one is about to land
// from a jump. Always false for skills that are neither aimed at an enemy nor taunt enemies.
bool shouldAwaitEnemies(const Skill& skill);

// Whether a skill that is aimed at an enemy has no target at the moment: the last group of enemies is dead or runs
// away, and the next group can't be seen yet.
bool isBetweenGroups(const Skill& skill);

} // namespace game
