#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// The name of a type as it is written in C++, for logs.
std::string readableName(const std::type_info& type);

} // namespace engine
