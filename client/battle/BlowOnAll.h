#pragma once

#include "client/Game.h"

// Skills that reach a whole side. The screen warns before an enemy casts one, and the advice after a defeat tells what helps.
namespace game {

class Skill;

bool strikesAll(const Skill& skill); // wherever they stand
bool curesAll(const Skill& skill);

} // namespace game
