#pragma once

#include <functional>
#include <set>
#include <string>

#include "client/data/CSVReader.h"

namespace game {

// Checks the scenes of the story row by row, in the order in which they are played. Calls `tell` for each fault:
// missing values or things, characters who are not on the stage, scenes that lead nowhere. `files` are the paths of the
// content; tables and texts must be loaded.
void checkStory(const CSVReader& clips, const std::set<std::string>& files,
                const std::function<void(int row, const std::string& fault)>& tell);

} // namespace game
