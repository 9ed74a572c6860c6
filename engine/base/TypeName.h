#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// The name of a type as it is written in C++, for logs.
std::string readableName(const std::type_info& type);
// The same for the last template argument of a function, from its __PRETTY_FUNCTION__. The type may be incomplete.
std::string typeIn(std::string signature);

} // namespace engine
