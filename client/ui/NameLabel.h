#pragma once

#include <string_view>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Label;
}

namespace game {

// Shows the name of a player or a guild. Some servers allow longer names than this game: what does not fit is replaced
// by "…".
void setName(const Ref<Label>& label, std::string_view name);

} // namespace game
