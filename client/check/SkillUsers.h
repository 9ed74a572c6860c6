#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

// Which heroes and monsters show each status effect and each kind of skill, by their names in English: {"Stun", ["Bram"]}.
// Heroes use all their skills; monsters count with those that a group of mob_table lets them use.
engine::OrderedMap<std::string, std::vector<std::string>> skillUsers();

// The document with new users in the column "who", the last one of some tables. Their rows begin with the name of a status
// effect or of a kind of skill in backticks.
std::string withSkillUsers(const std::string& document);

// The effects and kinds of skills that have no row in the document, or nobody who shows them.
std::vector<std::string> missingSkillRows(const std::string& document);

} // namespace game
