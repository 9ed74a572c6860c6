#pragma once

#include <string>

#include "client/Game.h"

namespace game {

class Skill;

// Short explanations of enemies' skills, below the skill's name or below "Stopped!". Each is shown once, and only if
// the player has not seen the effect yet. Their text keys are that of the skill's name with "_Note", "_Spared" or
// "_Spilt" behind it.
namespace SkillNotes {
bool hasNews(const Skill& skill); // onCast has a note for the next cast
std::string onCast(const Skill& skill); // counts the cast; empty: there is no note
// Returns what the stopped skill would have done. If there is no room, the player reads it the next time.
std::string onStopped(const Skill& skill, bool hasRoom = true);
std::string onSpilt(const Skill& skill); // the stopped skill has struck its caster's own friends
} // namespace SkillNotes

} // namespace game
