#pragma once

#include <string>
#include <string_view>

namespace engine {

// Removes colour and link codes (see TextLayout). Use it to show names, chat and other texts that players have written, so
// that they cannot look like texts of the game. Line breaks become blanks: the game's fields take none, but other programs
// can send them, and a name of thirty lines would cover its neighbours. A text from right to left, such as a Hebrew name,
// does not change the order of the words around it.
std::string withoutCodes(std::string_view text);

// The same for letters and notices, which keep their lines.
std::string linesWithoutCodes(std::string_view text);

// Whether the text can be a name: it has no such codes, and at least one character that a font shows.
bool isName(std::string_view text);

} // namespace engine
