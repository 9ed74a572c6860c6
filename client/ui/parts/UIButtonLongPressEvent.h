#pragma once

#include "client/Game.h"
#include "engine/widgets/LongPress.h"

namespace game {

// A LongPress for templates in which its field `seconds` has the name PressTime.
class UIButtonLongPressEvent : public LongPress {};

} // namespace game
