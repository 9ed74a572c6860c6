#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Object;
}

namespace game {

// Makes a figure of a hero from his template `source`, as a child of `place`. To let the figure cheer, send it the
// message "Initialize". `effect` plays once; it may be null.
Object& showFigure(Object& source, Object& place, const Ref<Object>& effect);

} // namespace game
