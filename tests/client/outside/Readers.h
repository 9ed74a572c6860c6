#pragma once

#include <string>
#include <utility>
#include <vector>

// Everything that reads data from other machines, by name. Broken data may raise engine errors or be logged; anything
// else is a bug: a crash, a wait of seconds, memory by the gigabyte.
//
// tools/fuzz searches for such data, and ReadersTest.cpp reads what was found before: a file in inputs/NAME.
const std::vector<std::pair<std::string, void (*)(std::string bytes)>>& outsideReaders();
