#pragma once

#include <string>
#include <vector>

#include "engine/store/Content.h"

namespace game {

// What does not fit between the tables and texts of the game, told like "tables/mob_table.csv:7: Monster_1_No
// 12 is not in hero_table". The folder must be among the sources in use; the store is loaded anew. For tools
// and tests.
std::vector<std::string> checkTables(const engine::ContentSource& content);

} // namespace game
