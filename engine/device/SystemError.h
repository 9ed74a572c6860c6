#pragma once

#include <string>

namespace engine {

// Writes the text to the log and, if there is a window, shows it in a message box of the system. For errors after which
// the game cannot show screens of its own.
void showSystemError(const std::string& text);

} // namespace engine
