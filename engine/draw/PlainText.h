#pragma once

#include <string>
#include <string_view>

namespace engine {

// Removes colour and link codes (see TextLayout). Use it to show names, chat and other texts that players have written, so
// that they cannot look like texts of the game.
std::string withoutCodes(std::string_view text);

// Blanks in place of line breaks. The game's fields take none, but other programs can send them, and a post of thirty lines
// would cover those below it.
std::string onOneLine(std::string_view text);

} // namespace engine
