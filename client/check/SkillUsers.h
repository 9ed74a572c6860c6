#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

// For each status effect, kind of skill, extra effect and passive type, returns the names of the heroes and monsters
// that have it: {"Stun", ["Bram"]}. A monster's skill counts only if mob_table lets the monster use it.
engine::OrderedMap<std::string, std::vector<std::string>> skillUsers();

// Returns `document`, the text of docs/skills.md, with up-to-date names in the last column, "who", of its tables. Only
// rows that begin with the name of an effect or of a kind of skill in backticks are changed.
std::string withSkillUsers(const std::string& document);

// Returns a fault for each effect and kind of skill that has no row in the document, or whose row says "nobody".
std::vector<std::string> missingSkillRows(const std::string& document);

} // namespace game
