#pragma once

#include <string_view>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Label;
}

namespace game {

// Shows a name that a player has chosen, for himself or for his guild. Names of some servers are longer than those of this
// game: what does not fit ends with "…".
void setName(const Ref<Label>& label, std::string_view name);

} // namespace game
