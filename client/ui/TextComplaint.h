#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class TextInput;
}

namespace game {

// Tells the player in a box what is wrong with a text. After that, the player can go on writing at once.
Running<bool> complain(TextInput& about, std::string text, std::string button = {}, int depth = 10000);

// Checks a post for a forum. Returns null if the forum accepts the post, otherwise the key of a text with the reason.
// If the limits for the length of a post change, these texts and the input fields of the forums must be changed, too.
const char* whyNotPost(std::string_view post);

} // namespace game
