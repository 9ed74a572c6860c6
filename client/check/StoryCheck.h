#pragma once

#include <functional>
#include <set>
#include <string>

#include "client/data/CSVReader.h"

namespace game {

// Checks the rows of each scene of the story in the order in which they are played. Calls `tell` for each fault, such
// as a missing value, a character who is not on the stage, or a scene that leads nowhere. `files` are the paths of all
// content files. Tables and texts must be loaded.
void checkStory(const CSVReader& clips, const std::set<std::string>& files,
                const std::function<void(int row, const std::string& fault)>& tell);

} // namespace game
