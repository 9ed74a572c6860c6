#pragma once

#include <string>
#include <vector>

namespace game {

// Names in a sentence, at most three of them: "Wren, 2 x Pip, Nell and more".
std::string nameList(const std::vector<std::string>& names);

} // namespace game
