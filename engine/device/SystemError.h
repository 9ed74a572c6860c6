#pragma once

#include <string>

namespace engine {

// Shows a message box of the system if there is a window, and writes the text to the log. For errors that leave the
// application nothing else to show them with.
void showSystemError(const std::string& text);

} // namespace engine
