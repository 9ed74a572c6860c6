#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

// Returns who has each status effect, kind of skill, extra effect and passive type, in the present language:
// {"Stun", ["Bram"]}. Heroes count with all their skills, monsters with those that a group of mob_table lets them use.
engine::OrderedMap<std::string, std::vector<std::string>> skillUsers();

// Returns the text of docs/skills.md with present names in the last column, "who", of its tables. It changes rows that
// begin with the name of an effect or of a kind of skill in backticks.
std::string withSkillUsers(const std::string& document);

// Returns a fault for each effect and kind of skill that has no row in the document, or whose row says "nobody".
std::vector<std::string> missingSkillRows(const std::string& document);

} // namespace game
