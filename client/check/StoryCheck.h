#pragma once

#include <functional>
#include <set>
#include <string>

#include "client/data/CSVReader.h"

namespace game {

// Checks the scenes of the story, row by row as they are played: what each kind of row needs, whether what it names exists,
// who is on the stage, and where a scene leads. `files` are the paths of the content; tables and texts are loaded.
void checkStory(const CSVReader& clips, const std::set<std::string>& files,
                const std::function<void(int row, const std::string& fault)>& tell);

} // namespace game
