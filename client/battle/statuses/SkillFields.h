#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

struct CHeroSkillLevelData;

// These functions fill the registered fields of a skill component from tables. Names without a field are skipped. A
// value that cannot be read is logged and changes nothing.
using ExtraFields = std::vector<std::pair<std::string, std::string>>;
bool setField(Component& skill, std::string_view name, std::string_view value); // returns whether there is such a field
// Like setField, but an empty cell resets the field to its default.
bool setCell(Component& skill, std::string_view column, std::string_view cell);
void setFields(Component& skill, const CHeroSkillLevelData& row, const ExtraFields& extra); // `extra` overrides the row

int flagsFromText(std::string_view text); // "1:0:0:0:1", a digit for each flag; throws if there are fewer than five
void reportField(const Component& skill, std::string_view name, std::string_view value, const char* error);

} // namespace game
