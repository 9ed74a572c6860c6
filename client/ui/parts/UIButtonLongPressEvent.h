#pragma once

#include "client/Game.h"
#include "engine/widgets/LongPress.h"

namespace game {

// A LongPress whose field `seconds` is called PressTime in object templates.
class UIButtonLongPressEvent : public LongPress {};

} // namespace game
