#pragma once

#include <string>
#include <vector>

namespace game {

// Names in a sentence, at most three of them: "Wren, Pip, Nell and more".
std::string nameList(const std::vector<std::string>& names);

} // namespace game
