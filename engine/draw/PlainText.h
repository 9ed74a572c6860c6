#pragma once

#include <string>
#include <string_view>

namespace engine {

// Makes a text that a player has written safe to show beside texts of the game. Removes colour and link codes (see
// TextLayout.h), replaces line breaks by blanks, and keeps Hebrew or Arabic names from changing the order of the words
// around them.
std::string withoutCodes(std::string_view text);

// Like withoutCodes(), but keeps line breaks: for mail and notices.
std::string linesWithoutCodes(std::string_view text);

// Whether the text can be a name: it has no colour or link codes, and at least one visible character.
bool isName(std::string_view text);

} // namespace engine
