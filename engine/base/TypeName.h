#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// Returns the name of a type as it is written in C++, for logs.
std::string readableName(const std::type_info& type);
// Returns "Label" for "... [T = game::Label]", as __PRETTY_FUNCTION__ ends in a template. Unlike for readableName, the
// type may be incomplete.
std::string typeIn(std::string signature);

} // namespace engine
