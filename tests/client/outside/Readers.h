#pragma once

#include <string>
#include <utility>
#include <vector>

// Returns all functions that read data from other machines, by name. Broken data may make them throw engine errors or
// write to the log. A crash, a wait of seconds or gigabytes of memory are bugs.
//
// tools/fuzz searches for data that causes such bugs. ReadersTest.cpp repeats the known cases, in inputs/NAME.
const std::vector<std::pair<std::string, void (*)(std::string bytes)>>& outsideReaders();
