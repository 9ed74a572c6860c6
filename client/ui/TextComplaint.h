#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class TextInput;
}

namespace game {

// Says in a box what is wrong with a text. Then the player can write on at once.
Running<bool> complain(TextInput& about, std::string text, std::string button = {}, int depth = 10000);

// Why a post of a forum is not accepted, as a key. Null: it is. The texts and the fields of the forums tell the limits too.
const char* whyNotPost(std::string_view post);

} // namespace game
