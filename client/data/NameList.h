#pragma once

#include <string>
#include <vector>

namespace game {

// Returns names as part of a sentence, at most three of them: "Wren, 2 x Pip, Nell and more".
std::string nameList(const std::vector<std::string>& names);

} // namespace game
