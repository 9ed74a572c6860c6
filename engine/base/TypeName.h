#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// Returns the name of a type as it is written in C++, for logs.
std::string readableName(const std::type_info& type);
// Returns the type that is named at the end of a template's __PRETTY_FUNCTION__: "Label" for "... [T = game::Label]".
// Unlike readableName, this works for incomplete types too.
std::string typeIn(std::string signature);

} // namespace engine
