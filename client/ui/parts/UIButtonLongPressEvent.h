#pragma once

#include "client/Game.h"
#include "engine/widgets/LongPress.h"

namespace game {

// A LongPress that is set like the other button events: its time is PressTime.
class UIButtonLongPressEvent : public LongPress {};

} // namespace game
