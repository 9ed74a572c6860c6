#pragma once

#include <string>
#include <vector>

#include "engine/store/Content.h"

namespace game {

// Checks the tables and texts of the game: unreadable cells, unknown columns and names, references without a target,
// missing texts and pictures, stages and waves that never come. Returns lines such as "tables/mob_table.csv:7:
// Monster_1_No 12 is not in hero_table". Loads the table store anew; `content` must be among the sources in use.
std::vector<std::string> checkTables(const engine::ContentSource& content);

} // namespace game
