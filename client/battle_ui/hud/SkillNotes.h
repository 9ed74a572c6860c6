#pragma once

#include <string>

#include "client/Game.h"

namespace game {

class Skill;

// A few words about a foe's skill, below its name or below "Stopped!". Each is said once, and nobody hears what he has seen.
// The texts have the key of the skill's name with "_Note", "_Spared" or "_Spilt" behind it.
namespace SkillNotes {
bool hasNews(const Skill& skill); // the next cast has something to say
std::string onCast(const Skill& skill); // empty: there is nothing to say
std::string onStopped(const Skill& skill, bool hasRoom = true); // what would have happened; later if there is no room
std::string onSpilt(const Skill& skill); // what his own friends have got instead
} // namespace SkillNotes

} // namespace game
