#pragma once

#include <string>
#include <string_view>

namespace engine {

// Removes colour and link codes (see TextLayout.h). Use it to show names, chat and other texts that players have
// written, so that they cannot look like texts of the game. Line breaks become blanks: the game's input fields accept
// none, but other programs could send a name of thirty lines, which would cover its neighbours. A text from right to
// left, such as a Hebrew name, does not change the order of the words around it.
std::string withoutCodes(std::string_view text);

// Like withoutCodes(), but keeps line breaks: for letters and notices.
std::string linesWithoutCodes(std::string_view text);

// Whether the text can be a name: it has no colour or link codes, and at least one visible character.
bool isName(std::string_view text);

} // namespace engine
