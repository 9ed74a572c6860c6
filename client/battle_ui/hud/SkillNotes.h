#pragma once

#include <string>

#include "client/Game.h"

namespace game {

class Skill;

// Short explanations of enemies' skills, shown below the skill's name or below "Stopped!". Each is shown only once.
namespace SkillNotes {
bool hasNews(const Skill& skill); // whether onCast has a note for the next cast
// Returns the note for this cast, and counts the cast. Empty: there is no note.
std::string onCast(const Skill& skill);
// Returns a note about what the stopped skill would have done. Empty: there is no note, the player knows the skill
// already, or `hasRoom` is false.
std::string onStopped(const Skill& skill, bool hasRoom = true);
// Returns the note for a skill that hits its caster's allies because it was stopped. Empty: there is no note.
std::string onSpilt(const Skill& skill);
} // namespace SkillNotes

} // namespace game
