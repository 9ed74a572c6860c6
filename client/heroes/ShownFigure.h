#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Object;
}

namespace game {

// Puts a hero on a place of a screen. He cheers when he gets "Initialize". The effect, which may be null, plays once.
Object& showFigure(Object& source, Object& place, const Ref<Object>& effect);

} // namespace game
